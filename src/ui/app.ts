// The window's entry: what runs once when its page has loaded.
pc?.ready?.();

// The window's entry: what runs once when its page has loaded.
const start = document.createElement('div');
start.className = 'start';
start.innerHTML = '<div class="spinner"></div>';
document.getElementById('app')?.append(start);

pc?.ready?.();

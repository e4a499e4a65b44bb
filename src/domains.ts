// Host names, as the rules for requests compare them.

/** Matches a host name that is one of the domains or lies below one. */
export function inDomains(domains: readonly string[]): RegExp {
  const names = domains.map((domain) => domain.replaceAll('.', '\\.')).join('|');
  return new RegExp(`(?:^|\\.)(?:${names})\\.?$`, 'i');
}

/** Empty when the address can't be parsed. */
export function hostOf(address: string): string {
  return URL.canParse(address) ? new URL(address).hostname : '';
}

// The tokens of the paired phones, kept protected in the saved state. Where nothing can protect them, they last
// as long as the program runs.
import type { Secrets } from '../../shell/shell.ts';
import type { StateFile } from '../state.ts';
import type { Tokens } from './server.ts';

const MOST = 20;

export async function openTokens(
  { state, save }: StateFile,
  { protect, unprotect }: Secrets,
): Promise<Tokens> {
  let tokens: string[] = [];
  try {
    const kept: unknown = JSON.parse((state.remoteTokens && (await unprotect(state.remoteTokens))) || '[]');
    if (Array.isArray(kept)) tokens = kept.filter((token) => typeof token === 'string');
  } catch {
    // Kept by another user or another PC: the phones pair again.
  }

  async function keep(): Promise<void> {
    const now = tokens;
    const text = await protect(JSON.stringify(now));
    if (now !== tokens) return;
    state.remoteTokens = text;
    save();
  }

  return {
    has: (token) => tokens.includes(token),
    add(token) {
      tokens = [...tokens, token].slice(-MOST);
      keep().catch((error) => console.error("Can't keep the paired phones:", error));
    },
  };
}

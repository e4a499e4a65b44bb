// Calls of the cloud project's identity and token services, and how the tokens that last are kept.
import { CONFIG } from '../../config.ts';
import { HttpError, postForm } from './client.ts';
import { FIREBASE } from './project.ts';

interface Renewed {
  id_token: string;
  /** Takes the place of the one that was sent, when there is one. */
  refresh_token?: string;
  user_id: string;
  /** In seconds. */
  expires_in?: string;
}

export const identity = (call: string) => `${CONFIG.identityService}/accounts:${call}?key=${FIREBASE.apiKey}`;

/** A new identity token for a refresh token. */
export const renew = (refreshToken: string) =>
  postForm<Renewed>(`${CONFIG.tokenService}/token?key=${FIREBASE.apiKey}`, {
    grant_type: 'refresh_token',
    refresh_token: refreshToken,
  });

/** Whether the service has answered, and refused. */
export const isRefused = (error: unknown) =>
  error instanceof HttpError && error.code >= 400 && error.code <= 403;

/** Nothing when the text can't be protected: in the clear it must not stay. */
export async function protect(text: string): Promise<string | undefined> {
  return pc?.protect?.(text).catch(() => undefined);
}

// The cloud project's settings.
import { BUILD } from '../../build.ts';
import { CONFIG } from '../../config.ts';

export { BUILD };

export const FIREBASE = {
  apiKey: CONFIG.apiKey,
  projectId: CONFIG.projectId,
  tvClientId: CONFIG.tvClientId,
  tvClientSecret: BUILD.tvClientSecret,
  adminEmail: CONFIG.adminEmail,
} as const;

/** Without the client's secret nobody can sign in, and nobody is asked to. */
export const signInConfigured = FIREBASE.tvClientSecret !== '';

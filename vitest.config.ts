import { defineConfig } from 'vitest/config';
import { written } from './scripts/build.js';

export default defineConfig({
  define: written(),
  test: {
    include: ['{src,standin,test}/**/*.test.ts'],
    globalSetup: 'test/profile.ts',
    testTimeout: 60_000,
    hookTimeout: 150_000,
    // Each window under test takes about two cores.
    maxWorkers: '50%',
  },
});

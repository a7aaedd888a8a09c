import { availableParallelism } from 'node:os'
import { join } from 'node:path'
import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    silent: 'passed-only',
    projects: [
      {
        test: {
          name: 'unit',
          // What the stand-in takes from the build's settings.
          alias: [
            {
              find: /^.*\/(?=(APP_VERSION|FIRMWARE)\.json$)/,
              replacement: join(import.meta.dirname, 'test/settings/'),
            },
          ],
          include: ['src/**/*.test.{ts,tsx}'],
          testTimeout: 60_000,
          hookTimeout: 60_000,
          expect: { poll: { timeout: 15_000 } },
        },
      },
      // The built application in a real browser. These tests wait for keyboards most of the time, so they run side by side.
      {
        test: {
          name: 'browser',
          include: ['test/**/*.test.ts'],
          globalSetup: 'test/browser/build.ts',
          testTimeout: 180_000,
          hookTimeout: 180_000,
          maxWorkers: Math.min(8, availableParallelism()),
        },
      },
    ],
  },
})

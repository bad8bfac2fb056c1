import { defineConfig } from '@playwright/test'
import { chromiumPath, smallPhone } from './tests/support/browser.ts'

// The city's time, also for the browsers.
process.env.TZ = 'Asia/Shanghai'

export default defineConfig({
  testDir: 'tests',
  fullyParallel: false,
  workers: process.env.CI ? 4 : 6,
  // The list at the end names what passed only the second time.
  retries: process.env.CI ? 1 : 0,
  // A busy machine is no fault of the app.
  timeout: 120_000,
  expect: { timeout: 20_000 },
  reporter: [['list']],
  use: {
    ...smallPhone,
    actionTimeout: 40_000,
    launchOptions: {
      executablePath: chromiumPath(),
      args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream', '--disable-background-networking'],
    },
    screenshot: 'only-on-failure',
  },
})

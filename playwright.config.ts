import { defineConfig, devices } from '@playwright/test';

export default defineConfig({
  testDir: 'e2e',
  testMatch: '*.journey.ts',
  outputDir: 'test-results',
  fullyParallel: true,
  workers: '100%',
  timeout: 90_000,
  // the checks name those that needed it
  retries: 1,
  // a busy machine may take its time
  expect: { timeout: 15_000 },
  reporter: 'list',
  use: {
    ...devices['Pixel 7'],
    viewport: { width: 390, height: 844 },
    // the journeys need not wait for pages and sheets that slide
    contextOptions: { reducedMotion: 'reduce' },
    launchOptions: { executablePath: process.env['ZV_CHROMIUM'] || undefined },
  },
});

import { AxeBuilder } from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import { expect } from './phone';

/** Expects no accessibility problems and no missing icons on the page. */
export async function expectAccessible(page: Page, name: string): Promise<void> {
  // the legacy mode is twice as fast, since it opens no extra page
  const { violations } = await new AxeBuilder({ page }).setLegacyMode().analyze();
  const problems = violations.flatMap(({ id, nodes }) =>
    nodes.map(({ target, failureSummary }) => `${id}: ${target.join(' ')}\n${failureSummary}`),
  );
  expect.soft(problems, name).toEqual([]);
  // the compiler can't check icon names that are put together at run time
  const missingIcons = await page
    .locator('zv-icon use')
    .evaluateAll((icons) =>
      icons.map((icon) => icon.getAttribute('href')!).filter((icon) => !document.querySelector(icon)),
    );
  expect.soft(missingIcons, `${name}: icons that the app lacks`).toEqual([]);
}

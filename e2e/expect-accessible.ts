import { AxeBuilder } from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import { expect } from './phone';

/** Nothing that a screen reader, a keyboard or weak eyes would stumble over. */
export async function expectAccessible(page: Page, name: string): Promise<void> {
  // this way takes half the time: without a page of its own
  const { violations } = await new AxeBuilder({ page }).setLegacyMode().analyze();
  const found = violations.flatMap(({ id, nodes }) =>
    nodes.map(({ target, failureSummary }) => `${id}: ${target.join(' ')}\n${failureSummary}`),
  );
  expect.soft(found, name).toEqual([]);
  // names of icons may be composed
  const blank = await page
    .locator('zv-icon use')
    .evaluateAll((icons) =>
      icons.map((icon) => icon.getAttribute('href')!).filter((icon) => !document.querySelector(icon)),
    );
  expect.soft(blank, `${name}: icons that the app lacks`).toEqual([]);
}

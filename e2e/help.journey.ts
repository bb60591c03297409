import { expect, test } from './phone';

test('searches the help centre and opens an article above the app', async ({ page, phone }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'help' }).click();
  const help = page.locator('app-help-article');
  const articles = help.locator('.article');
  await expect(articles.first()).toHaveText('1.How do I place an order?');

  await help.getByRole('textbox').fill('spaceship');
  await help.getByRole('textbox').press('Enter');
  await expect(help).toContainText('No results found for: spaceship');
  // the field loses the focus, so that the keyboard doesn't cover the results
  await expect(help.getByRole('textbox')).not.toBeFocused();
  await help.getByRole('textbox').fill('duties');
  await help.getByRole('textbox').press('Enter');
  await expect(articles).toHaveText(['1.Do I have to pay import duties?']);
  await expect(page.locator('ion-loading')).toBeHidden();
  await articles.click();
  await expect.poll(() => phone.callOptions('InAppBrowser.openInWebView')).toHaveLength(1);
  expect(phone.callOptions('InAppBrowser.openInWebView')[0].url).toBe(
    'https://www.zorvani.test/HelpCenter/HelpDetail?articleId=118&categoryId=4',
  );

  await help.getByRole('button', { name: 'close' }).click();
  await expect(help).toBeHidden();
});

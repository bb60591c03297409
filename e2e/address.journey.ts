import type { Locator, Page } from '@playwright/test';
import { type Credentials, MARA, signInByMenu, TOM } from './customers';
import { navigateTo } from './network-errors';
import { expect, test } from './phone';

async function startApp(page: Page, customer: Credentials) {
  await page.goto('/');
  await signInByMenu(page, customer);
}

/** Opens the form for a new address at the checkout. */
async function openForm(page: Page): Promise<Locator> {
  await navigateTo(page, '/check-out/shipping-address-list');
  await page.getByRole('button', { name: 'Add a New Shipping Address' }).click();
  return page.locator('app-shipping-address-edit');
}

async function fill(form: Locator, texts: Record<string, string>) {
  for (const [label, text] of Object.entries(texts)) await form.getByLabel(label).fill(text);
}

async function choose(
  form: Locator,
  field: 'Country/Region' | 'State/Province',
  searchText: string,
  name = searchText,
) {
  await form.getByRole('button', { name: field }).click();
  const picker = form.page().locator('zv-place-picker');
  await picker.getByPlaceholder('Search').fill(searchText);
  await picker.getByRole('radio', { name }).click();
  await expect(picker).toBeHidden();
}

const PORTLAND = {
  'First Name:': 'Tom',
  'Last Name:': 'Becker',
  'Phone:': '503 555 0119',
  'Address line 1:': '2817 SE Alder Street',
  'City/Town:': 'Portland',
};

test('checks and saves a first address, and one in a country with rules of its own', async ({ page, shop }) => {
  const tom = shop.state.byEmail(TOM.email)!;
  tom.addresses.length = 0;
  await startApp(page, TOM);

  let form = await openForm(page);
  await fill(form, { ...PORTLAND, 'ZIP/Postal Code:': '55403' });
  await choose(form, 'State/Province', 'ore', 'Oregon');
  const save = form.getByRole('button', { name: 'Save' });
  await save.click();
  const alert = page.locator('ion-alert');
  await expect(alert).toContainText('Please double-check');
  await alert.getByRole('button', { name: 'OK' }).click();
  await expect(form.getByText('Please double-check')).toHaveCount(4);
  await form.getByLabel('ZIP/Postal Code:').fill('97214');
  await save.click();
  await expect(form).toBeHidden();
  expect(tom.addresses).toMatchObject([
    { phone: '5035550119', state: 'Oregon', countryId: 103, areaCode: '1', addressType: 'ShippingBillingAddress' },
  ]);

  form = await openForm(page);
  await fill(form, {
    ...PORTLAND,
    'Phone:': '30 5550 119',
    'Address line 1:': 'Oranienstraße 25',
    'City/Town:': 'Berlin',
  });
  await choose(form, 'State/Province', 'ore', 'Oregon');
  await choose(form, 'Country/Region', 'germ', 'Germany');
  await choose(form, 'Country/Region', 'states', 'United States');
  await expect(form.getByRole('button', { name: 'State/Province' })).toContainText('Oregon');
  await choose(form, 'Country/Region', 'germ', 'Germany');
  await choose(form, 'State/Province', 'berl', 'Berlin');
  await fill(form, { 'Last Name:': 'Becker 2', 'ZIP/Postal Code:': '1099', 'EORI No.:': 'DE 12-34' });
  await save.click();
  await expect(form.getByRole('alert')).toHaveCount(3);
  await expect(form.getByLabel('Last Name:')).toBeFocused();
  await expect(page.locator('ion-toast')).toHaveCount(0);

  // the enter key that confirms a converted Japanese word does not move to the next field
  await form.getByLabel('Last Name:').dispatchEvent('keydown', { key: 'Enter', keyCode: 229 });
  await expect(form.getByLabel('Last Name:')).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(form.getByLabel('Last Name:')).not.toBeFocused();

  // the form keeps its content when it is closed
  await form.getByRole('button', { name: 'close' }).click();
  await expect(form).toBeHidden();
  await page.getByRole('button', { name: 'Add a New Shipping Address' }).click();
  await expect(form.getByLabel('Address line 1:')).toHaveValue('Oranienstraße 25');
  await fill(form, { 'Last Name:': 'Becker', 'ZIP/Postal Code:': '10999', 'EORI No.:': 'DE 12-34567' });
  await save.dblclick();
  await expect(form).toBeHidden();
  expect(tom.addresses).toHaveLength(2);
  expect(tom.addresses[1]).toMatchObject({ countryId: 24, state: 'Berlin', cPFCode: 'DE1234567', zip: '10999' });
});

test('edits an address of the address book, makes it the default one, and deletes another one', async ({
  page,
  shop,
}) => {
  const { addresses } = shop.state.byEmail(MARA.email)!;
  await startApp(page, MARA);
  await navigateTo(page, '/address-book');
  const cards = page.locator('app-address-book article');
  const second = cards.filter({ hasText: '640 NW Lovejoy Street' });
  const first = cards.filter({ hasNotText: '640 NW Lovejoy Street' });
  await expect(first).toContainText('Default Shipping Address');
  await second.getByRole('button', { name: 'Edit' }).click();
  const editor = page.locator('app-address-book-edit');
  await editor.getByLabel('Address line 2:').fill('Floor 3');
  await editor.getByLabel('Save as my Shipping Address').check();
  shop.control.override('customer/saveCustomerAddress', { delay: 1000, times: 1 });
  await editor.getByRole('button', { name: 'Save' }).click();
  // the overlay keeps the customer from going back, since the app does so after saving
  await expect(page.locator('ion-loading')).toBeVisible();
  await expect(second).toContainText('640 NW Lovejoy Street, Floor 3');
  await expect(second).toContainText('Default Shipping Address');
  await expect(first).not.toContainText('Default Shipping Address');

  await first.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(cards).toHaveCount(1);
  expect(addresses).toMatchObject([{ street2: 'Floor 3' }]);
});

test.describe('with a failing network', () => {
  test.use({ expectedErrors: ['net::ERR_FAILED'] });

  test('saves an address once when the response is lost', async ({ page, shop }) => {
    const { addresses } = shop.state.byEmail(TOM.email)!;
    await startApp(page, TOM);
    const form = await openForm(page);
    await fill(form, { ...PORTLAND, 'ZIP/Postal Code:': '97214' });
    await choose(form, 'State/Province', 'Oregon');
    // the server saves the address, but its response is lost, and the list of addresses can't be loaded
    await page.route('**/checkout/saveAddress/**', (route) => route.fetch().then(() => route.abort()));
    await page.route('**/checkout/addressList/**', (route) => route.abort());
    const save = form.getByRole('button', { name: 'Save' });
    await save.click();
    await expect(page.locator('ion-toast').first()).toBeVisible();
    await expect(save).toBeEnabled();
    expect(addresses).toHaveLength(2);

    await page.unrouteAll();
    await save.click();
    await expect(form).toBeHidden();
    expect(addresses).toHaveLength(2);
  });
});

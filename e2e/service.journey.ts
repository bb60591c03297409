import type { Page } from '@playwright/test';
import type { Shop } from '../local-shop/shop';
import { MARA, signInByMenu, storeSignIn, TOM } from './customers';
import { navigateTo } from './network-errors';
import { expect, test } from './phone';

const form = (page: Page) => page.locator('app-send-message-detail:not(.ion-page-hidden)');
const talk = (page: Page) => page.locator('app-message-detail:not(.ion-page-hidden)');
const list = (page: Page) => page.locator('app-message-list:not(.ion-page-hidden)');
const contact = (page: Page) => page.locator('app-contact-us:not(.ion-page-hidden)');

const text = (of: ReturnType<typeof form>) => of.getByRole('textbox', { name: 'Message' });
const button = (of: ReturnType<typeof form>, name: string) => of.getByRole('button', { name, exact: true });

async function takePhoto(page: Page, of: ReturnType<typeof form>): Promise<void> {
  await button(of, 'Photo').click();
  const camera = page.locator('app-camera-preview');
  await expect(page.locator('body')).toHaveClass(/camera-active/);
  await camera.getByRole('button', { name: 'Take a photo' }).click();
  await camera.getByRole('button', { name: 'Confirm' }).click();
}

const ticketsOf = (shop: Shop, { token }: typeof TOM) => shop.state.service.of(shop.state.byToken(token)!.id);

test.describe('with a line that breaks', () => {
  test.use({ expectedErrors: ['status of', 'ERR_', 'Upload failed'], actionTimeout: 10_000 });

  test('a ticket with a photo arrives once, is answered and replied to', async ({ page, phone, shop }) => {
    await storeSignIn(page, phone, TOM.token);
    await page.goto('/');
    await expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(1);
    await navigateTo(page, '/order-list?orderStatus=6');
    await page.locator('app-order-list').getByRole('button', { name: 'Write to Us' }).first().click();
    await expect(list(page)).toContainText('No messages here yet.');
    await button(list(page), 'New Message').click();

    // whoever begins with a photo, and drops it, has not come to the text yet
    await takePhoto(page, form(page));
    await button(form(page), 'Remove').click();
    await expect(button(form(page), 'Remove')).toHaveCount(0);
    await expect(form(page).getByRole('alert')).toHaveCount(0);

    // what is missing says so
    await button(form(page), 'Send').click();
    await expect(form(page).getByRole('alert')).toHaveCount(3);
    await form(page).getByLabel('Category').click();
    await page.locator('app-picker-sheet-modal').getByRole('button', { name: 'Order' }).click();
    await form(page).getByLabel('Subject').fill('Beads <3');
    await text(form(page)).fill('Two strands came broken.\nSee https://example.com/a?b=1&c=2 <b>please</b>');

    // the photo does not get through, and stays
    shop.control.override('ticket/upload', { status: 500, times: 1 });
    await takePhoto(page, form(page));
    await expect(page.getByText('The photo could not be uploaded.')).toBeVisible();

    // a look at another page loses nothing
    await phone.pressBack();
    await button(list(page), 'New Message').click();
    await expect(form(page).getByLabel('Subject')).toHaveValue('Beads <3');

    // the answer is lost: the ticket has arrived all the same
    shop.control.override('ticket/addTicket', { lose: true, times: 1 });
    await button(form(page), 'Send').click();
    await expect(talk(page)).toContainText('Two strands came broken.');
    await expect(talk(page)).toContainText('<b>please</b>');
    await expect(talk(page).locator('.shot img')).toHaveJSProperty('complete', true);
    expect(shop.control.count('ticket/addTicket')).toBe(1);
    const [ticket] = ticketsOf(shop, TOM);
    await talk(page).locator('a[data-url]').click();
    const opened = () => phone.callOptions('InAppBrowser.openInExternalBrowser').map(({ url }) => url);
    await expect.poll(opened).toEqual(['https://example.com/a?b=1&c=2']);

    // the shop answers; a message that it does not take stays in the box
    shop.state.service.reply(ticket);
    await phone.pressBack();
    await phone.pressBack();
    await expect(list(page).locator('.ticket.new')).toContainText('Beads <3');
    await list(page).locator('.ticket').click();
    await expect(talk(page)).toContainText('Thank you for the picture.');
    await talk(page)
      .getByRole('button', { name: /Replacement note/ })
      .click();
    await expect(talk(page).getByRole('button', { name: /Replacement note.*View/ })).toBeVisible();
    await expect.poll(() => phone.callOptions('Share.share')).toHaveLength(1);
    await expect.poll(() => ticket.messages.at(-1)!.files[0].isDownloaded).toBe(true);

    await text(talk(page)).fill('Thank you!');
    shop.control.override('ticket/addTicketReply', { status: 500, times: 1 });
    await button(talk(page), 'Send').click();
    await expect(page.getByText("We don't know yet")).toBeVisible();
    await expect(text(talk(page))).toHaveValue('Thank you!');
    await expect(button(talk(page), 'Send')).toBeEnabled();
    shop.control.override('ticket/addTicketReply', { lose: true, times: 1 });
    await button(talk(page), 'Send').click();
    await expect(talk(page).locator('.zv-talk.mine').last()).toHaveText('Thank you!');
    await expect(text(talk(page))).toHaveValue('');

    // of two photos the second does not get through: it waits, and goes off at a tap
    await takePhoto(page, talk(page));
    await expect(talk(page).locator('.shot')).toHaveCount(2);
    shop.control.override('ticket/upload', { status: 500, times: 1 });
    await takePhoto(page, talk(page));
    await expect(page.getByText('Some pictures could not be uploaded')).toBeVisible();
    await button(talk(page), 'Send').click();
    await expect(talk(page).locator('.shot')).toHaveCount(3);
    await expect(talk(page).locator('.zv-shots')).toHaveCount(0);
    const texts = ticket.messages.map(({ lines, files }) => lines.map((line) => line.text).join() || files.length);
    expect(texts.slice(2)).toEqual(['Thank you!', 1, 1]);
  });

  test('a message to no ticket begins one, and the rest goes along', async ({ page, phone, shop }) => {
    await storeSignIn(page, phone, TOM.token);
    await page.goto('/');
    await expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(1);
    await navigateTo(page, '/message-detail');
    shop.control.override('ticket/upload', { status: 500, times: 1 });
    await takePhoto(page, talk(page));
    await expect(page.getByText('Some pictures could not be uploaded')).toBeVisible();
    await text(talk(page)).fill('Which clasp fits this?');
    await button(talk(page), 'Send').click();
    await expect(talk(page).locator('.zv-talk.mine')).toHaveCount(2);
    await expect(talk(page).locator('.zv-talk.mine').last()).toHaveText('Which clasp fits this?');
    expect(ticketsOf(shop, TOM)).toHaveLength(1);

    // what is typed while a message is on its way waits for its own tap
    shop.control.override('ticket/addTicketReply', { delay: 1000, times: 1 });
    await text(talk(page)).fill('It is 4 mm');
    await button(talk(page), 'Send').click();
    await text(talk(page)).fill('It is 4 mm wide, and');
    await expect(text(talk(page))).toHaveValue(' wide, and');
    await page.waitForTimeout(500);
    await expect(text(talk(page))).toHaveValue(' wide, and');
  });

  test('a letter to the shop survives a refusal and a sign-in', async ({ page, shop }) => {
    await page.goto('/');
    await page.getByRole('button', { name: 'Menu' }).click();
    await page.locator('left-menu').getByRole('button', { name: 'Contact US' }).click();
    await takePhoto(page, contact(page));
    await text(contact(page)).fill('Do you ship bead looms to Ireland?');
    await contact(page).getByRole('checkbox', { name: 'About Media Collaborations' }).click();
    await contact(page).getByRole('checkbox', { name: 'About Products or Orders' }).click();
    await button(contact(page), 'Send').click();
    await expect(contact(page).getByRole('alert')).toHaveText('Please enter your email address.');

    await contact(page).getByRole('button', { name: 'Back' }).click();
    await signInByMenu(page, TOM);
    await navigateTo(page, '/contact-us');
    await expect(contact(page).getByPlaceholder('Email')).toHaveValue(TOM.email);
    await expect(text(contact(page))).toHaveValue('Do you ship bead looms to Ireland?');
    shop.control.override('help/saveHelpUs', { answer: { state: 1 }, times: 1 });
    await button(contact(page), 'Send').click();
    await expect(page.getByText('Sorry, something went wrong.')).toBeVisible();
    await button(contact(page), 'Send').click();
    await expect(contact(page).getByRole('status')).toContainText('We have received your message');
    await expect(text(contact(page))).toHaveValue('');
    expect(shop.state.service.contactMessages).toMatchObject([{ email: TOM.email, photos: [{}] }]);
  });
});

test.describe('Mara', () => {
  test.use({ expectedErrors: ['status of'] });

  test.beforeEach(async ({ page, phone, shop }) => {
    Object.assign(shop.state.byEmail(MARA.email)!, { hasSeenVipNews: true, advertisedCoupons: [] });
    await storeSignIn(page, phone, MARA.token);
    await page.goto('/');
    await expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(1);
  });

  test('has read a message, and no icon counts it any more', async ({ page, phone }) => {
    await page.getByRole('tab', { name: 'My Account' }).click();
    await expect(page.locator('app-myaccount')).toContainText('Mara Lind');
    await page.getByRole('tab', { name: 'Home' }).click();
    const icon = page.locator('app-home').getByRole('button', { name: 'Messages' });
    await expect(icon).toContainText('2');
    await icon.click();
    await list(page).locator('.ticket.new').first().click();
    await expect(talk(page).locator('.zv-talk').first()).toBeVisible();
    await phone.pressBack();
    await expect(list(page).locator('.ticket.new')).toHaveCount(1);
    await navigateTo(page, '/tabs/home');
    await expect(icon).toContainText('1');
  });

  test('leaves before her ticket gets through: it never goes off in the name of the next customer', async ({
    page,
    shop,
  }) => {
    await navigateTo(page, '/send-message-detail');
    await form(page).getByLabel('Category').click();
    await page.locator('app-picker-sheet-modal').getByRole('button', { name: 'Order' }).click();
    await form(page).getByLabel('Subject').fill('My order');
    await text(form(page)).fill('My new address is 12 Secret Lane.');
    shop.control.override('ticket/addTicket', { status: 500, times: 1 });
    await button(form(page), 'Send').click();
    await expect(page.getByText("We don't know yet")).toBeVisible();
    shop.control.override('ticket/ticketlist', { delay: 8000, times: 1 });
    const answered = page.waitForResponse(/ticket\/ticketlist/);
    await button(form(page), 'Send').click();
    await navigateTo(page, '/setting');
    await page.locator('app-setting').getByRole('button', { name: 'Sign Out' }).click();
    await page.getByRole('button', { name: 'Yes' }).click();
    await expect(page).toHaveURL(/tabs\/home$/);
    await signInByMenu(page, TOM);
    await answered;
    await page.waitForTimeout(500);
    expect(shop.control.count('ticket/addTicket')).toBe(1);
  });
});

test('a link in a newsletter ends it, and the reasons travel in the language of the customer', async ({
  page,
  phone,
  shop,
}) => {
  await page.goto('/');
  await expect(page.locator('app-home')).toBeVisible();
  const url = 'https://de.zorvani.test/newsletter/unsubscribe?email=nora@example.com&userId=7&userType=2';
  await phone.raise('App.appUrlOpen', { url });
  const farewell = page.locator('app-cancel-mail');
  await expect(farewell).toContainText('nora@example.com');
  await farewell.getByRole('checkbox', { name: 'Die Preise sind zu hoch' }).check();
  await farewell.getByRole('button', { name: 'Newsletter abbestellen' }).click();
  await expect(farewell.getByRole('status')).toContainText('Newsletter abbestellt');
  const [{ body }] = shop.control.requests('index/cancelMail');
  expect(body).toEqual({
    email: 'nora@example.com',
    userId: '7',
    userType: '2',
    reasons: ['Die Preise sind zu hoch'],
  });
});

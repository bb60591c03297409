import type { Page } from '@playwright/test';
import type { Shop } from '../local-shop/shop';
import { MARA, signInByMenu, storeSignIn, TOM, waitForStoredSignIn } from './customers';
import { navigateTo } from './network-errors';
import { expect, test } from './phone';

const newTicketPage = (page: Page) => page.locator('app-send-message-detail:not(.ion-page-hidden)');
const ticketPage = (page: Page) => page.locator('app-message-detail:not(.ion-page-hidden)');
const ticketList = (page: Page) => page.locator('app-message-list:not(.ion-page-hidden)');
const contactPage = (page: Page) => page.locator('app-contact-us:not(.ion-page-hidden)');

const messageField = (container: ReturnType<typeof newTicketPage>) =>
  container.getByRole('textbox', { name: 'Message' });
const button = (container: ReturnType<typeof newTicketPage>, name: string) =>
  container.getByRole('button', { name, exact: true });

async function takePhoto(page: Page, container: ReturnType<typeof newTicketPage>): Promise<void> {
  await button(container, 'Photo').click();
  const camera = page.locator('app-camera-preview');
  await expect(page.locator('body')).toHaveClass(/camera-active/);
  await camera.getByRole('button', { name: 'Take a photo' }).click();
  await camera.getByRole('button', { name: 'Confirm' }).click();
}

const ticketsOf = (shop: Shop, { token }: typeof TOM) => shop.state.service.of(shop.state.byToken(token)!.id);

test.describe('with a failing network', () => {
  test.use({ expectedErrors: ['status of', 'ERR_', 'Upload failed'], actionTimeout: 10_000 });

  test('creates one ticket with a photo despite network errors, and shows the replies', async ({
    page,
    phone,
    shop,
  }) => {
    await storeSignIn(page, phone, TOM.token);
    await page.goto('/');
    await waitForStoredSignIn(shop);
    await navigateTo(page, '/order-list?orderStatus=6');
    await page.locator('app-order-list').getByRole('button', { name: 'Write to Us' }).first().click();
    await expect(ticketList(page)).toContainText('No messages here yet.');
    await button(ticketList(page), 'New Message').click();

    // adding and removing a photo must not mark the empty message as an error
    await takePhoto(page, newTicketPage(page));
    await button(newTicketPage(page), 'Remove').click();
    await expect(button(newTicketPage(page), 'Remove')).toHaveCount(0);
    await expect(newTicketPage(page).getByRole('alert')).toHaveCount(0);

    await button(newTicketPage(page), 'Send').click();
    await expect(newTicketPage(page).getByRole('alert')).toHaveCount(3);
    await newTicketPage(page).getByLabel('Category').click();
    await page.locator('app-picker-sheet-modal').getByRole('button', { name: 'Order' }).click();
    await newTicketPage(page).getByLabel('Subject').fill('Beads <3');
    await messageField(newTicketPage(page)).fill(
      'Two strands came broken.\nSee https://example.com/a?b=1&c=2 <b>please</b>',
    );

    // a photo that failed to upload is kept
    shop.control.override('ticket/upload', { status: 500, times: 1 });
    await takePhoto(page, newTicketPage(page));
    await expect(page.getByText('The photo could not be uploaded.')).toBeVisible();

    // the form keeps its content when the customer leaves it
    await phone.pressBack();
    await button(ticketList(page), 'New Message').click();
    await expect(newTicketPage(page).getByLabel('Subject')).toHaveValue('Beads <3');

    // the response is lost, but the ticket was created
    shop.control.override('ticket/addTicket', { lose: true, times: 1 });
    await button(newTicketPage(page), 'Send').click();
    await expect(ticketPage(page)).toContainText('Two strands came broken.');
    await expect(ticketPage(page)).toContainText('<b>please</b>');
    await expect(ticketPage(page).locator('.shot img')).toHaveJSProperty('complete', true);
    expect(shop.control.count('ticket/addTicket')).toBe(1);
    const [ticket] = ticketsOf(shop, TOM);
    await ticketPage(page).locator('a[data-url]').click();
    const openedUrls = () => phone.callOptions('InAppBrowser.openInExternalBrowser').map(({ url }) => url);
    await expect.poll(openedUrls).toEqual(['https://example.com/a?b=1&c=2']);

    // customer service replies
    shop.state.service.reply(ticket);
    await phone.pressBack();
    await phone.pressBack();
    await expect(ticketList(page).locator('.ticket.new')).toContainText('Beads <3');
    await ticketList(page).locator('.ticket').click();
    await expect(ticketPage(page)).toContainText('Thank you for the picture.');
    await ticketPage(page)
      .getByRole('button', { name: /Replacement note/ })
      .click();
    await expect(ticketPage(page).getByRole('button', { name: /Replacement note.*View/ })).toBeVisible();
    await expect.poll(() => phone.callOptions('Share.share')).toHaveLength(1);
    await expect.poll(() => ticket.messages.at(-1)!.files[0].isDownloaded).toBe(true);

    await messageField(ticketPage(page)).fill('Thank you!');
    shop.control.override('ticket/addTicketReply', { status: 500, times: 1 });
    await button(ticketPage(page), 'Send').click();
    await expect(page.getByText("We don't know yet")).toBeVisible();
    await expect(messageField(ticketPage(page))).toHaveValue('Thank you!');
    await expect(button(ticketPage(page), 'Send')).toBeEnabled();
    shop.control.override('ticket/addTicketReply', { lose: true, times: 1 });
    await button(ticketPage(page), 'Send').click();
    await expect(ticketPage(page).locator('.zv-talk.mine').last()).toHaveText('Thank you!');
    await expect(messageField(ticketPage(page))).toHaveValue('');

    // a photo that failed to upload is sent with the next tap on "Send"
    await takePhoto(page, ticketPage(page));
    await expect(ticketPage(page).locator('.shot')).toHaveCount(2);
    shop.control.override('ticket/upload', { status: 500, times: 1 });
    await takePhoto(page, ticketPage(page));
    await expect(page.getByText('Some pictures could not be uploaded')).toBeVisible();
    await button(ticketPage(page), 'Send').click();
    await expect(ticketPage(page).locator('.shot')).toHaveCount(3);
    await expect(ticketPage(page).locator('.zv-shots')).toHaveCount(0);
    const texts = ticket.messages.map(({ lines, files }) => lines.map((line) => line.text).join() || files.length);
    expect(texts.slice(2)).toEqual(['Thank you!', 1, 1]);
  });

  test('creates a ticket for the first message, and sends a photo along that failed to upload before', async ({
    page,
    phone,
    shop,
  }) => {
    await storeSignIn(page, phone, TOM.token);
    await page.goto('/');
    await waitForStoredSignIn(shop);
    await navigateTo(page, '/message-detail');
    shop.control.override('ticket/upload', { status: 500, times: 1 });
    await takePhoto(page, ticketPage(page));
    await expect(page.getByText('Some pictures could not be uploaded')).toBeVisible();
    await messageField(ticketPage(page)).fill('Which clasp fits this?');
    await button(ticketPage(page), 'Send').click();
    await expect(ticketPage(page).locator('.zv-talk.mine')).toHaveCount(2);
    await expect(ticketPage(page).locator('.zv-talk.mine').last()).toHaveText('Which clasp fits this?');
    expect(ticketsOf(shop, TOM)).toHaveLength(1);

    // the text is sent after the photo, even if the response to the photo is lost
    await expect(page.getByText('Some pictures could not be uploaded')).toBeHidden();
    shop.control.override('ticket/upload', { status: 500, times: 1 });
    await takePhoto(page, ticketPage(page));
    await expect(page.getByText('Some pictures could not be uploaded')).toBeVisible();
    await messageField(ticketPage(page)).fill('Like this one');
    shop.control.override('ticket/addTicketReply', { lose: true, times: 1 });
    await button(ticketPage(page), 'Send').click();
    await expect(ticketPage(page).locator('.zv-talk.mine').last()).toHaveText('Like this one');

    // text that is typed while a message is being sent stays in the field
    shop.control.override('ticket/addTicketReply', { delay: 1000, times: 1 });
    await messageField(ticketPage(page)).fill('It is 4 mm');
    await button(ticketPage(page), 'Send').click();
    await messageField(ticketPage(page)).fill('It is 4 mm wide, and');
    await expect(messageField(ticketPage(page))).toHaveValue(' wide, and');
    await page.waitForTimeout(500);
    await expect(messageField(ticketPage(page))).toHaveValue(' wide, and');
  });

  test('keeps a contact message after a sign-in and after a refusal', async ({ page, shop }) => {
    await page.goto('/');
    await page.getByRole('button', { name: 'Menu' }).click();
    await page.locator('left-menu').getByRole('button', { name: 'Contact US' }).click();
    await takePhoto(page, contactPage(page));
    await messageField(contactPage(page)).fill('Do you ship bead looms to Ireland?');
    await contactPage(page).getByRole('checkbox', { name: 'About Media Collaborations' }).click();
    await contactPage(page).getByRole('checkbox', { name: 'About Products or Orders' }).click();
    await button(contactPage(page), 'Send').click();
    await expect(contactPage(page).getByRole('alert')).toHaveText('Please enter your email address.');

    await contactPage(page).getByRole('button', { name: 'Back' }).click();
    await signInByMenu(page, TOM);
    await navigateTo(page, '/contact-us');
    await expect(contactPage(page).getByPlaceholder('Email')).toHaveValue(TOM.email);
    await expect(messageField(contactPage(page))).toHaveValue('Do you ship bead looms to Ireland?');
    shop.control.override('help/saveHelpUs', { answer: { state: 1 }, times: 1 });
    await button(contactPage(page), 'Send').click();
    await expect(page.getByText('Sorry, something went wrong.')).toBeVisible();
    await button(contactPage(page), 'Send').click();
    await expect(contactPage(page).getByRole('status')).toContainText('We have received your message');
    await expect(messageField(contactPage(page))).toHaveValue('');
    expect(shop.state.service.contactMessages).toMatchObject([{ email: TOM.email, photos: [{}] }]);
  });
});

test.describe('with tickets', () => {
  test.use({ expectedErrors: ['Upload failed'] });

  test.beforeEach(async ({ page, phone, shop }) => {
    Object.assign(shop.state.byEmail(MARA.email)!, { hasSeenVipNews: true, advertisedCoupons: [] });
    await storeSignIn(page, phone, MARA.token);
    await page.goto('/');
    await waitForStoredSignIn(shop);
  });

  test('no longer counts a message as new once it was read', async ({ page, phone }) => {
    await page.getByRole('tab', { name: 'My Account' }).click();
    await expect(page.locator('app-myaccount')).toContainText('Mara Lind');
    await page.getByRole('tab', { name: 'Home' }).click();
    const icon = page.locator('app-home').getByRole('button', { name: 'Messages' });
    await expect(icon).toContainText('2');
    await icon.click();
    await ticketList(page).locator('.ticket.new').first().click();
    await expect(ticketPage(page).locator('.zv-talk').first()).toBeVisible();
    await phone.pressBack();
    await expect(ticketList(page).locator('.ticket.new')).toHaveCount(1);
    await navigateTo(page, '/tabs/home');
    await expect(icon).toContainText('1');
  });

  test('does not send a pending ticket for the next customer after a sign-out', async ({ page, shop }) => {
    await navigateTo(page, '/send-message-detail');
    await newTicketPage(page).getByLabel('Category').click();
    await page.locator('app-picker-sheet-modal').getByRole('button', { name: 'Order' }).click();
    await newTicketPage(page).getByLabel('Subject').fill('My order');
    await messageField(newTicketPage(page)).fill('My new address is 12 Secret Lane.');
    shop.control.override('ticket/upload', { status: 500, times: 1 });
    await takePhoto(page, newTicketPage(page));
    await expect(page.getByText('The photo could not be uploaded.')).toBeVisible();
    // the ticket waits for the photo
    shop.control.override('ticket/upload', { delay: 8000, times: 1 });
    await button(newTicketPage(page), 'Send').click();
    await navigateTo(page, '/setting');
    await page.locator('app-setting').getByRole('button', { name: 'Sign Out' }).click();
    await page.getByRole('button', { name: 'Yes' }).click();
    await expect(page).toHaveURL(/tabs\/home$/);
    await signInByMenu(page, TOM);
    await expect.poll(() => shop.state.savedItems.uploadedPhotos.size, { timeout: 10_000 }).toBe(1);
    await page.waitForTimeout(500);
    expect(shop.control.count('ticket/addTicket')).toBe(0);
  });
});

test('cancels a newsletter through its link, and sends the reasons in the language of the customer', async ({
  page,
  phone,
  shop,
}) => {
  await page.goto('/');
  await expect(page.locator('app-home')).toBeVisible();
  const url = 'https://de.zorvani.test/newsletter/unsubscribe?email=nora@example.com&userId=7&userType=2';
  await phone.raise('App.appUrlOpen', { url });
  const unsubscribePage = page.locator('app-cancel-mail');
  await expect(unsubscribePage).toContainText('nora@example.com');
  await unsubscribePage.getByRole('checkbox', { name: 'Die Preise sind zu hoch' }).check();
  await unsubscribePage.getByRole('button', { name: 'Newsletter abbestellen' }).click();
  await expect(unsubscribePage.getByRole('status')).toContainText('Newsletter abbestellt');
  const [{ body }] = shop.control.requests('index/cancelMail');
  expect(body).toEqual({
    email: 'nora@example.com',
    userId: '7',
    userType: '2',
    reasons: ['Die Preise sind zu hoch'],
  });
});

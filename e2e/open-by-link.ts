import type { Shop } from '../local-shop/shop';
import { expect, type Phone } from './phone';

/** Opens a page of the app by a link to the shop's web site. */
export async function openByLink(phone: Phone, shop: Shop, appUrl: string, paramMap = {}): Promise<void> {
  await expect.poll(() => shop.control.count('index/getDeepLinkUrl'), { timeout: 20_000 }).toBe(1);
  shop.control.override('index/getDeepLinkToPage', { answer: { type: 3, appUrl, paramMap } });
  await phone.raise('App.appUrlOpen', { url: 'https://www.zorvani.test/' });
}

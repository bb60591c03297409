import { type Change, listen, remember, tryChange } from './bad-line';
import { expect, test } from './phone';

test.use({ expectedErrors: ['status of', 'ERR_'] });

const SIMILAR = '/similar?img=%7Bshop%7D/pictures/glass-round-emerald.webp&isSearch=0';

const ofCustomers: Record<string, Change> = {
  'a product goes into the cart': {
    endpoint: 'cart/addToCart',
    path: SIMILAR,
    refusal: { res: { state: 1001 } },
    button: (page) => page.locator('app-similar app-product-card').first().getByRole('button', { name: 'Add To Cart' }),
    done: (page) => page.getByText('You have 1 of this product in your shopping cart.'),
  },
};

test('changes of a customer end in the truth', async ({ page, phone, shop }) => {
  await listen(page);
  await remember(page, phone, 'token-of-tom-becker');
  await page.goto('/');
  // asked for whoever is known
  await expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(1);
  for (const [name, change] of Object.entries(ofCustomers)) await tryChange(name, change, page, shop);
});

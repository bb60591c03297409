import { ClientInfo } from '../../core/session/client-info';
import { tabTarget } from './tab-target';

it.each([
  [undefined, { content: 'list' }],
  [{ type: 0, categoryId: 3 }, { content: 'list' }],
  [{ type: 1, appRoutePath: 'coupon' }, { content: 'promotion' }],
  [{ type: 4 }, { content: 'list' }],
  [{ type: 4, appRoutePath: '' }, { content: 'list' }],
  [{ type: 4, appRoutePath: 'https://elsewhere.test' }, { content: 'list' }],
  [{ type: 4, appRoutePath: '/brand-list' }, { content: 'brands' }],
  [{ type: 4, appRoutePath: 'gift-card?from=home' }, { route: 'gift-card?from=home' }],
  [{ type: 5, appRoutePath: 'https://www.zorvani.test/sale' }, { web: 'https://www.zorvani.test/sale' }],
  [{ type: 5, appRoutePath: 'www.elsewhere.test/a' }, { web: 'https://www.elsewhere.test/a' }],
  [{ type: 5, appRoutePath: 'https://video.test/7' }, { web: 'https://video.test/7' }],
  [{ type: 5, appRoutePath: '/sale' }, { web: 'https://de.zorvani.test/sale' }],
  [{ type: 5 }, { web: 'https://de.zorvani.test/' }],
])('a navigation tab with the condition %o has the target %o', (cond, target) => {
  ClientInfo.instance.lang = 'de';
  expect(tabTarget(cond)).toEqual(target);
});

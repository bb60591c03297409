import type { NavController } from '@ionic/angular/nav-controller';
import type { ModalController } from '../overlay-controllers';
import { setSignInPage } from '../session/sign-in-opener';
import type { AnalyticsAdapter } from '../tracking/analytics-adapter';
import { TrackPosition } from '../tracking/codes';
import { CommonUtils } from '../util/common-utils';
import { SearchCond } from './search-cond';

const navigateForward = vi.fn();
const navigateRoot = vi.fn();
const navCtrl = { navigateForward, navigateRoot } as unknown as NavController;
const position = TrackPosition.HOMENABA1;

beforeEach(() => {
  vi.clearAllMocks();
  vi.useFakeTimers({ now: 5000 });
});

const openedPages = () => navigateForward.mock.calls.map(([path, options]) => [path, options.queryParams]);

describe('toCondPage', () => {
  const list = (condition: object) => ['product-list/5000', { searchCond: JSON.stringify(condition), position }];

  it.each([
    [{ type: 1, appRoutePath: 'new-user' }, ['promotion-index', {}]],
    [{ type: '4', appRoutePath: '/new-user' }, ['/new-user', { position }]],
    [
      { type: 4, appRoutePath: 'product/detail?productId=7' },
      ['product/detail?productId=7', { productId: '7', position }],
    ],
    [{ type: 4, appRoutePath: ' ' }, list({ type: 4, appRoutePath: ' ' })],
    [{ type: 4, appRoutePath: 'https://elsewhere.test' }, list({ type: 4, appRoutePath: 'https://elsewhere.test' })],
    [{ type: 4, appRoutePath: '//elsewhere.test' }, list({ type: 4, appRoutePath: '//elsewhere.test' })],
    [{ type: 5 }, list({ type: 5 })],
    [{ areaType: 2 }, list({ areaType: 2 })],
  ])('opens the right page for %o', (condition, page) => {
    SearchCond.toCondPage({ navCtrl }, condition as SearchCond, { position });
    expect(openedPages()).toEqual([page]);
  });

  it('opens the home tab without a condition, and a web address above the current page', () => {
    const open = vi.spyOn(window, 'open').mockReturnValue(null);
    SearchCond.toCondPage({ navCtrl }, undefined, { position });
    expect(navigateRoot).toHaveBeenCalledWith('tabs/home');
    SearchCond.toCondPage({ navCtrl }, { type: 5, appRoutePath: 'https://www.zorvani.test/sale' });
    expect(open).toHaveBeenCalledWith('https://www.zorvani.test/sale', '_blank', 'noopener');
    expect(openedPages()).toEqual([]);
  });
});

describe('toPage', () => {
  const logEvent = vi.fn();
  const create = vi.fn(async () => ({ present: vi.fn(), onDidDismiss: async () => undefined }));
  const analytics = { logEvent } as unknown as AnalyticsAdapter;
  const modalCtrl = { create } as unknown as ModalController;

  it.each([
    // condition, target, web address, kind, page, logged
    [{ type: 1 }, 'new-user', undefined, 3, ['promotion-index', { position }], false],
    [undefined, 'ranking', 'https://www.zorvani.test/ranking', 1, ['ranking', { position }], true],
    [undefined, 'https://elsewhere.test', undefined, 1, undefined, false],
    [undefined, '77', 'https://www.zorvani.test/p', 3, ['product/detail', { productId: '77', position }], false],
    [
      { sort: 4 },
      '',
      'https://www.zorvani.test/c',
      0,
      ['product-list/5000', { searchCond: '{"sort":4}', position }],
      true,
    ],
    [undefined, '', 'https://www.zorvani.test/c', 0, undefined, false],
  ])(
    'opens the right page for the condition %o, the target %s, the URL %s and kind %i',
    (condition, target, webUrl, kind, page, logged) => {
      CommonUtils.toPage(condition, target, webUrl, kind, navCtrl, analytics, modalCtrl, position);
      expect(openedPages()).toEqual(page ? [page] : []);
      expect(logEvent.mock.calls).toEqual(logged ? [['HomeZone', { zone: 'Navigation', url: webUrl }]] : []);
    },
  );

  it('opens the registration for kind 2', async () => {
    setSignInPage(async () => ({ LoginPage: class {} }));
    CommonUtils.toPage(undefined, '', 'https://www.zorvani.test/Customer/SignIn', 2, navCtrl, analytics, modalCtrl);
    await vi.waitFor(() => expect(create).toHaveBeenCalled());
    expect(create.mock.calls[0]).toMatchObject([{ componentProps: { isLogin: false } }]);
    expect(logEvent).toHaveBeenCalledTimes(1);
  });
});

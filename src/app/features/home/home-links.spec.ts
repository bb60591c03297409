import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HomeAd, HomeData } from '../../core/records/home';
import { Customer } from '../../core/records/session';
import { ClientInfo } from '../../core/session/client-info';
import { AppTracker } from '../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../core/tracking/codes';
import { AdTiles, BLOCKS } from './home-blocks';
import { HomeLinks } from './home-links.service';

const findBlock = (name: string) => BLOCKS.find(({ title }) => title === name)!;
const navigateForward = vi.fn().mockResolvedValue(true);
let links: HomeLinks;
let trackedInfos: unknown[];

beforeEach(() => {
  const providers = [provideHttpClient(), provideIonicAngular(), HomeLinks];
  TestBed.configureTestingModule({
    providers: [...providers, { provide: NavController, useValue: { navigateForward, navigateRoot: vi.fn() } }],
  });
  links = TestBed.inject(HomeLinks);
  trackedInfos = [];
  vi.spyOn(AppTracker, 'uploadTrackInfo').mockImplementation((info) => void trackedInfos.push(info));
  ClientInfo.instance.cookieCustomerId = 5;
});

it.each([
  ['a visitor', undefined, 5, TrackPosition.EnterIntoNUser, '/new-user', {}],
  [
    'a customer',
    { id: 7 } as Customer,
    7,
    TrackPosition.EnterIntoYouMayAlsoLike,
    '/you-may-also-like',
    { position: TrackPosition.EnterIntoYouMayAlsoLike },
  ],
])(
  '"More" of the flash deals opens a page for %s and tracks both positions',
  (_, customer, customerId, position, path, queryParams) => {
    ClientInfo.instance.customer = customer;
    const main = { special: { url: '/Customer/SignIn' } } as HomeData;
    links.openMore(findBlock('FLASH DEALS').moreLink!({ main })!);
    expect(trackedInfos).toEqual([
      { customerId: customer?.id, position: TrackPosition.HOMEFLASHMORE, type: TrackType.Click },
      { customerId, position, type: TrackType.None },
    ]);
    expect(navigateForward).toHaveBeenCalledWith(path, { queryParams });
  },
);

it('tracks taps on all tiles of a block with positions, but none in other blocks', () => {
  const positions = (name: string) => {
    trackedInfos = [];
    for (const i of [0, 1, 2]) links.openTile({} as HomeAd, findBlock(name) as AdTiles, i);
    return trackedInfos.map((info) => (info as { position?: TrackPosition }).position);
  };
  expect(positions('New Arrivals')).toEqual([TrackPosition.HOMENABA1, TrackPosition.HOMENABA2, TrackPosition.None]);
  expect(positions('Wholesale Jewelry')).toEqual([]);
});

import { TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NEVER, of, throwError } from 'rxjs';
import { ModalController } from '../../../core/overlay-controllers';
import { ProductRest } from '../../../core/rest/product-rest';
import { WishListRest } from '../../../core/rest/wish-list-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { WishHeart } from './wish-heart.service';

it('ignores further taps on hearts until the sheet has closed or the request has failed', async () => {
  ClientInfo.instance.customer = { id: 7, firstName: 'Ann', lastName: 'Lee', email: 'ann@example.com' };
  const wishListDirs = vi
    .fn()
    .mockReturnValueOnce(throwError(() => 'offline'))
    .mockReturnValue(of([]));
  let close!: (result: object) => void;
  const closing = new Promise<object>((resolve) => (close = resolve));
  const create = vi.fn(async () => ({ present: async () => undefined, onWillDismiss: () => closing }));
  const indicator = { present: async () => undefined, dismiss: async () => true };
  TestBed.configureTestingModule({
    providers: [
      { provide: WishListRest, useValue: { wishListDirs } },
      { provide: ProductRest, useValue: { getWishLists: () => NEVER } },
      { provide: ModalController, useValue: { create } },
      { provide: LoadingController, useValue: { create: async () => indicator } },
    ],
  });
  const wishHeart = TestBed.inject(WishHeart);

  await Promise.all([wishHeart.openWishLists([1], true), wishHeart.openWishLists([1], true)]);
  expect(wishListDirs).toHaveBeenCalledTimes(1);

  const first = wishHeart.openWishLists([1], true);
  await vi.waitFor(() => expect(create).toHaveBeenCalled(), { timeout: 4000 });
  expect(await wishHeart.openWishLists([2], true)).toBeUndefined();
  close({ data: { res: true } });
  expect(await first).toEqual({ res: true });
  expect([wishListDirs.mock.calls.length, create.mock.calls.length]).toEqual([2, 1]);
});

import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { defer, of } from 'rxjs';
import { IndexRest } from '../../../core/rest/index-rest';
import { ProductRest } from '../../../core/rest/product-rest';
import { PromotionIndexContentComponent } from './promotion-index-content.component';

const failedRequest = defer(() => Promise.reject({ status: '500' }));
const ads = [{ imageUrl: 'ad.webp', title: 'Pearls' }];
const promotion = of({ adses: ads, recommendCategories: ads });

function createFixture(response: typeof promotion) {
  const indexRest = { promotionHome: vi.fn(() => response) };
  const productRest = { alsolike: vi.fn(() => failedRequest) };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideIonicAngular(),
      { provide: IndexRest, useValue: indexRest },
      { provide: ProductRest, useValue: productRest },
    ],
  });
  const fixture = TestBed.createComponent(PromotionIndexContentComponent);
  let refresh!: () => Promise<void>;
  fixture.componentInstance.registerRefresh.subscribe((action) => (refresh = action));
  fixture.detectChanges();
  const countVisible = (selector: string) =>
    [...fixture.nativeElement.querySelectorAll(selector)].filter((element) => !element.closest('[hidden]')).length;
  return { fixture, indexRest, productRest, refresh: () => refresh(), countVisible };
}

it('keeps the promotion when a refresh fails, and resolves the promise of the refresh', async () => {
  const { fixture, indexRest, refresh, countVisible } = createFixture(promotion);
  indexRest.promotionHome.mockReturnValue(failedRequest);
  await refresh();
  fixture.changeDetectorRef.markForCheck();
  fixture.detectChanges();
  expect([countVisible('zv-carousel'), countVisible('.categories button')]).toEqual([1, 1]);
});

it('shows one error if both requests fail, and its button sends both again', async () => {
  const { fixture, indexRest, productRest, countVisible } = createFixture(failedRequest);
  await fixture.whenStable();
  fixture.detectChanges();
  expect(countVisible('.zv-state')).toBe(1);
  indexRest.promotionHome.mockReturnValue(promotion);
  fixture.nativeElement.querySelector('.zv-state button').click();
  fixture.detectChanges();
  expect([countVisible('zv-carousel'), productRest.alsolike.mock.calls.length]).toEqual([1, 2]);
});

it('opens another promotion as a new page, and the home tab from a banner without a target', () => {
  const { fixture } = createFixture(promotion);
  const navCtrl = TestBed.inject(NavController);
  const forward = vi.spyOn(navCtrl, 'navigateForward').mockResolvedValue(true);
  const root = vi.spyOn(navCtrl, 'navigateRoot').mockResolvedValue(true);
  fixture.componentInstance.toSearchCondPage({ type: 1 });
  expect(forward.mock.lastCall![0]).toMatch(/^promotion-index\/\d+$/);
  fixture.nativeElement.querySelector('.swiper-slide').click();
  expect(root).toHaveBeenCalledWith('tabs/home');
});

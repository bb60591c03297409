import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { defer, of } from 'rxjs';
import { IndexRest } from '../../../core/rest/index-rest';
import { ProductRest } from '../../../core/rest/product-rest';
import { PromotionIndexContentComponent } from './promotion-index-content.component';

const failure = defer(() => Promise.reject({ status: '500' }));
const ads = [{ imageUrl: 'ad.webp', title: 'Pearls' }];
const promotion = of({ adses: ads, recommendCategories: ads });

function open(first: typeof promotion) {
  const indexRest = { promotionHome: vi.fn(() => first) };
  const productRest = { alsolike: vi.fn(() => failure) };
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
  const seen = (selector: string) =>
    [...fixture.nativeElement.querySelectorAll(selector)].filter((element) => !element.closest('[hidden]')).length;
  return { fixture, indexRest, productRest, refresh: () => refresh(), seen };
}

it('keeps what it shows when a refresh fails, and says that the refresh has ended', async () => {
  const { fixture, indexRest, refresh, seen } = open(promotion);
  indexRest.promotionHome.mockReturnValue(failure);
  await refresh();
  fixture.changeDetectorRef.markForCheck();
  fixture.detectChanges();
  expect([seen('zv-carousel'), seen('.categories button')]).toEqual([1, 1]);
});

it('says once that nothing came, and one reload asks for everything', async () => {
  const { fixture, indexRest, productRest, seen } = open(failure);
  await fixture.whenStable();
  fixture.detectChanges();
  expect(seen('.zv-state')).toBe(1);
  indexRest.promotionHome.mockReturnValue(promotion);
  fixture.nativeElement.querySelector('.zv-state button').click();
  fixture.detectChanges();
  expect([seen('zv-carousel'), productRest.alsolike.mock.calls.length]).toEqual([1, 2]);
});

it('opens a promotion inside the promotion as a new page, and goes home from a banner without a target', () => {
  const { fixture } = open(promotion);
  const navCtrl = TestBed.inject(NavController);
  const forward = vi.spyOn(navCtrl, 'navigateForward').mockResolvedValue(true);
  const root = vi.spyOn(navCtrl, 'navigateRoot').mockResolvedValue(true);
  fixture.componentInstance.toSearchCondPage({ type: 1 });
  expect(forward.mock.lastCall![0]).toMatch(/^promotion-index\/\d+$/);
  fixture.nativeElement.querySelector('.swiper-slide').click();
  expect(root).toHaveBeenCalledWith('tabs/home');
});

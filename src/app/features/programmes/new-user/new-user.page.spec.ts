import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { NEVER, of } from 'rxjs';
import { ProductCard } from '../../../core/records/product-card';
import { IndexRest } from '../../../core/rest/index-rest';
import { getFinalPrice } from '../../../shared/price/price-rules';
import { NewUserPage } from './new-user.page';

it.each([
  ['free', 0, 0],
  ['not free', 1.2, 1.2],
])('shows the price of a sample that is %s', (_, now, expected) => {
  const sample = { base: { id: 7 }, price: { now } } as ProductCard;
  const rest = { newUserOther: () => of({ freeGift: [sample] }), getHotCategory: () => NEVER };
  TestBed.configureTestingModule({ providers: [provideIonicAngular(), { provide: IndexRest, useValue: rest }] });
  TestBed.runInInjectionContext(() => new NewUserPage()).ngOnInit();
  expect(getFinalPrice(sample)).toBe(expected);
});

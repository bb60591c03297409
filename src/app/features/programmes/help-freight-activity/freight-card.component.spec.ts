import { TestBed } from '@angular/core/testing';
import { FreightActivity } from '../../../core/records/shipping';
import { FreightCardComponent } from './freight-card.component';

const seaFreight = { containSeaFreight: true, seaFreightMinWeight: 2000 };
const railwayFreight = (railwayFreightMinWeight?: number) => ({ containRailwayFreight: true, railwayFreightMinWeight });
const free = (more = {}) => ({ freightRebate: { id: 1, reBate: 1, miniMum: 69, ...more } });
const steps = [
  { reBate: 0.145, miniBatch: 50 },
  { reBate: 0.2, miniBatch: 100 },
];

it.each<[string, FreightActivity, string[], string[]]>([
  ['by quantity', { batchWholeOffPromote: true, sameBatchActivities: steps }, ['15% Off on Orders of 50+', '20%'], []],
  ['for every order', { wholeOffPromote: true }, ['0% Off Shipping on the Entire Order.', 'No minimum'], []],
  [
    'with free shipping for a fee',
    free({ fee: 4 }),
    ['100%', 'US $69.00', 'US $4.00 / kg', 'not optional'],
    ['Weight Limit'],
  ],
  [
    'with free shipping up to a weight',
    free({ fee: 4, weightLimite: 10 }),
    ['10 kg'],
    ['Handling Fee', 'not optional'],
  ],
  [
    'for new and for select customers',
    { newCustomers: true, selectCustomers: true },
    ['New Customers'],
    ['Select Customers'],
  ],
  ['with sea and railway freight', { ...seaFreight, ...railwayFreight(1500) }, ['is 2/1.5 kg'], []],
  ['with the same minimum weight for both', { ...seaFreight, ...railwayFreight(2000) }, ['is 2 kg'], []],
  ['with railway freight', railwayFreight(1050), ['is 1.05 kg'], []],
  ['with railway freight without a minimum weight', railwayFreight(), [], ['Min. weight']],
])('shows the conditions of an offer %s', (_, offer, shown, hidden) => {
  const fixture = TestBed.createComponent(FreightCardComponent);
  fixture.componentInstance.offer = offer;
  fixture.detectChanges();
  const text = fixture.nativeElement.textContent.replace(/\s+/g, ' ');
  for (const part of shown) expect(text).toContain(part);
  for (const part of hidden) expect(text).not.toContain(part);
});

import { TestBed } from '@angular/core/testing';
import { FreightActivity } from '../../../core/records/shipping';
import { FreightCardComponent } from './freight-card.component';

const byShip = { containSeaFreight: true, seaFreightMinWeight: 2000 };
const byTrain = (railwayFreightMinWeight?: number) => ({ containRailwayFreight: true, railwayFreightMinWeight });
const free = (more = {}) => ({ freightRebate: { id: 1, reBate: 1, miniMum: 69, ...more } });
const steps = [
  { reBate: 0.145, miniBatch: 50 },
  { reBate: 0.2, miniBatch: 100 },
];

it.each<[string, FreightActivity, string[], string[]]>([
  ['by quantity', { batchWholeOffPromote: true, sameBatchActivities: steps }, ['15% Off on Orders of 50+', '20%'], []],
  ['for every order', { wholeOffPromote: true }, ['0% Off Shipping on the Entire Order.', 'No minimum'], []],
  ['free, for a fee', free({ fee: 4 }), ['100%', 'US $69.00', 'US $4.00 / kg', 'not optional'], ['Weight Limit']],
  ['free up to a weight', free({ fee: 4, weightLimite: 10 }), ['10 kg'], ['Handling Fee', 'not optional']],
  ['for two groups', { newCustomers: true, selectCustomers: true }, ['New Customers'], ['Select Customers']],
  ['by ship and train', { ...byShip, ...byTrain(1500) }, ['is 2/1.5 kg'], []],
  ['by both, equally heavy', { ...byShip, ...byTrain(2000) }, ['is 2 kg'], []],
  ['by train', byTrain(1050), ['is 1.05 kg'], []],
  ['by train of any weight', byTrain(), [], ['Min. weight']],
])('an offer %s', (_, offer, shown, hidden) => {
  const fixture = TestBed.createComponent(FreightCardComponent);
  fixture.componentInstance.offer = offer;
  fixture.detectChanges();
  const text = fixture.nativeElement.textContent.replace(/\s+/g, ' ');
  for (const part of shown) expect(text).toContain(part);
  for (const part of hidden) expect(text).not.toContain(part);
});

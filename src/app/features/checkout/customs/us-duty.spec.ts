import { UsaTariffSetting } from '../../../core/records/checkout';
import { sampleMethod, sampleParcel } from '../need-info.fixture';
import { owesUsDuty, usDutyEstimate } from './us-duty';

const [DHL, UPS, POST] = [1, 2, 6];
const setting: UsaTariffSetting = {
  usTariff: true,
  uSTariffShippingId: '1,2',
  usTariffCommentsCond: 1,
  uSTariffCommentsMoney: 800,
  uSTariffDuty: 10,
  uSTariffMPF: 0.3,
  uSTariffMPFMin: 30,
  uSTariffMPFMax: 600,
  uSTariffDB: '2',
  uSTariffHsItems: 8,
  uSTariffAndDHL: '1',
  uSTariffAndDHLQuantity: 5,
  uSTariffAndDHLMoney: 2,
  uSTariffOthers: '1.5',
};
const to = (country: number, method: number, dollars = 100, more: UsaTariffSetting = {}) =>
  sampleParcel(country, sampleMethod(method), dollars, { usaTariffSetting: { ...setting, ...more } });

it.each([
  [true, to(103, DHL)],
  [false, to(103, POST)],
  [false, to(24, DHL)],
  [false, to(103, DHL, 100, { usTariff: false })],
  [false, sampleParcel(103, sampleMethod(DHL))],
])('owes duty: %s', (expected, parcel) => expect(owesUsDuty(parcel)).toBe(expected));

it.each([
  ['duty, bond and three kinds of goods too many', 10 + 2 + 6, to(103, DHL)],
  ['a carrier that clears them all', 10 + 2, to(103, UPS)],
  ['the full procedure, at its least', 80 + 2 + 30 + 1.5, to(103, UPS, 800)],
  ['the full procedure', 2000 + 40 + 60 + 1.5, to(103, UPS, 20_000)],
  ['the limit from the other side', 2000 + 40, to(103, UPS, 20_000, { usTariffCommentsCond: 2 })],
  ['an unknown procedure', 0, to(103, UPS, 100, { usTariffCommentsCond: 3 })],
])('%s: %d dollars', (_, expected, parcel) => expect(usDutyEstimate(parcel)).toBe(expected));

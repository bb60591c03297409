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
const parcelTo = (country: number, method: number, dollars = 100, more: UsaTariffSetting = {}) =>
  sampleParcel(country, sampleMethod(method), dollars, { usaTariffSetting: { ...setting, ...more } });

it.each([
  [true, parcelTo(103, DHL)],
  [false, parcelTo(103, POST)],
  [false, parcelTo(24, DHL)],
  [false, parcelTo(103, DHL, 100, { usTariff: false })],
  [false, sampleParcel(103, sampleMethod(DHL))],
])('decides whether US duty is due: %s', (expected, parcel) => expect(owesUsDuty(parcel)).toBe(expected));

it.each([
  ['duty, bond, and the fee for three kinds of goods that are not free', 10 + 2 + 6, parcelTo(103, DHL)],
  ['duty and bond, with a carrier that clears all kinds of goods for free', 10 + 2, parcelTo(103, UPS)],
  ['the full procedure with the minimum processing fee', 80 + 2 + 30 + 1.5, parcelTo(103, UPS, 800)],
  ['the full procedure', 2000 + 40 + 60 + 1.5, parcelTo(103, UPS, 20_000)],
  ['the basic procedure above the limit', 2000 + 40, parcelTo(103, UPS, 20_000, { usTariffCommentsCond: 2 })],
  ['the number of the procedure as text', 10 + 2, parcelTo(103, UPS, 100, { usTariffCommentsCond: '1' })],
  ['an unknown procedure', 0, parcelTo(103, UPS, 100, { usTariffCommentsCond: 3 })],
])('estimates the US duty, %s: %d dollars', (_, expected, parcel) => expect(usDutyEstimate(parcel)).toBe(expected));

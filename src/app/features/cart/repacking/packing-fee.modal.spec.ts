/*
 * Runs the packing form against a stubbed server: the estimate must follow the size typed last, an
 * incomplete form must send nothing, and a save must give the caller the right result or none.
 * `open` builds the page with its stubs. `feeInfo` gives the same packing on each call, so that
 * packing is both what the form loads and what the server reports after a lost response.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Observable, of, Subject, throwError } from 'rxjs';
import { FeeJson, PackingFeeInfo } from '../../../core/records/packing';
import { ShoppingCartRest } from '../../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { PackingFeePage } from './packing-fee.modal';

const line: PackingFeeInfo = { cartItemId: 5, qty: 10, unit: 'шт.', unitEn: 'pc', unitQty: 7, weight: 30 };

function open(feeJson: FeeJson | undefined, more: Partial<PackingFeeInfo> = {}) {
  const rest = {
    feeInfo: vi.fn(() => of({ ...line, ...more, feeJson })),
    getPackingFee: vi.fn((): Observable<number | null> => of(0.125)),
    addFee: vi.fn((): Observable<{ message?: string } | null> => of({ message: '1.5' })),
  };
  const indicator = { present: async () => undefined, dismiss: async () => true };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideIonicAngular(),
      { provide: LoadingController, useValue: { create: async () => indicator } },
      { provide: ShoppingCartRest, useValue: rest },
    ],
  });
  const fixture = TestBed.createComponent(PackingFeePage);
  const dismiss = vi.fn();
  const page = Object.assign(fixture.componentInstance, { idx: 2, itemId: 5, modal: { dismiss } });
  // Runs `ngOnInit`, which loads the line. The tests rely on the form being filled when `open`
  // returns.
  fixture.detectChanges();
  const type = (text: string) => {
    const field: HTMLInputElement = fixture.nativeElement.querySelector('#pack-size');
    field.value = text;
    field.dispatchEvent(new Event('input'));
    field.dispatchEvent(new Event('change', { bubbles: true }));
    return page.size;
  };
  return { page, rest, dismiss, type };
}

it('shows the fee for the size that was entered last, also if an earlier response arrives later', () => {
  const { page, rest, type } = open({ type: 5, num: 5 });
  const slow = new Subject<number>();
  // Holds back only the first request; later ones get 0.125 at once. The saved packing has no
  // `sure`, so loading asks for no fee and this answer goes to the first typed size.
  rest.getPackingFee.mockReturnValueOnce(slow);
  expect(type('4,9 ')).toBe('4');
  expect([type('1.000'), type('12000')]).toEqual(['1000', '9999']);
  type('3');
  slow.next(9);
  // 10 packages of 7 pieces are 70 pieces; 70 / 3 is rounded up to 24 packs, and 24 × 0.125 is 3.
  expect([page.num, page.estimate]).toMatchObject([3, { fee: 0.125, packs: 24, total: 3 }]);
  // without a size there is no fee
  expect([type('0'), page.estimate]).toEqual(['', undefined]);
});

// In the last case `isLettering` outranks the saved type 5. The type becomes 8, which has no unit,
// so the missing text is the only error.
it.each<[FeeJson | undefined, Partial<PackingFeeInfo>, string]>([
  [{ type: 5 }, {}, 'Invalid input'],
  [{ type: 7, msg: ' ' }, {}, 'Please write down your repacking requirement.'],
  [{ type: 5, num: 3 }, { isLettering: true }, 'Please write down your lettering requirement.'],
])('does not save the packing %j of the line %j: %s', (feeJson, more, message) => {
  const { page, rest } = open(feeJson, more);
  vi.spyOn(page, 'focusTip').mockReturnValue();
  page.clickSave();
  expect([...page.errors.values()]).toEqual([message]);
  expect(rest.addFee).not.toHaveBeenCalled();
});

const lostResponse = throwError(() => ({ outcome: 'unknown' }));

it.each<[string, Observable<{ message?: string } | null>, FeeJson, number, object[]]>([
  [
    'the fee in the customer’s currency',
    of({ message: '1.5' }),
    { type: 5, num: 3 },
    3,
    [{ idx: 2, type: 5, fee: '1.35' }],
  ],
  ['no fee', of({}), { type: 0 }, 0, [{ idx: 2, type: 0, fee: 0 }]],
  // after a lost response, the page loads the packing and compares it
  [
    'the loaded fee if the response was lost, but the packing was saved',
    lostResponse,
    { type: 5, num: 3, total: 2 },
    3,
    [{ idx: 2, type: 5, fee: '1.80' }],
  ],
  [
    'no result if the response was lost and the packing was not saved',
    lostResponse,
    { type: 5, num: 3, total: 2 },
    4,
    [],
  ],
])('closes after saving with %s', async (_, response, feeJson, num, results) => {
  // Results are in the customer's currency: 1.5 × 0.9 gives 1.35, and the loaded total 2 × 0.9
  // gives 1.80.
  ClientInfo.instance.currency.rate = 0.9;
  const { page, rest, dismiss } = open(feeJson);
  rest.addFee.mockReturnValue(response);
  // Changes only the form, not what `feeInfo` reports: 4 against the saved 3 counts as not saved.
  page.num = num || undefined;
  page.clickSave();
  // Collects the arguments of `dismiss`, so an empty list means that the modal was not closed.
  await vi.waitFor(() => expect(dismiss.mock.calls.flat()).toEqual(results));
});

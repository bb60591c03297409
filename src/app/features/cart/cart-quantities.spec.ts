import { TestBed } from '@angular/core/testing';
import { Observable, Subject } from 'rxjs';
import { HttpError } from '../../core/http/http-error';
import { CartLine, UpdateQtyResult } from '../../core/records/cart';
import { UpdateQtyRequest } from '../../core/records/requests';
import { ResponseState } from '../../core/response-state';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ToastHelper } from '../../core/toast-helper';
import { CartQuantities } from './cart-quantities.service';

const line = { id: 7, qty: 4 } as CartLine;

let sent: number[];
let answers: Subject<UpdateQtyResult | null>[];
let quantities: CartQuantities;
let told: string[];

beforeEach(() => {
  vi.useFakeTimers();
  [sent, answers, told] = [[], [], []];
  const updateQty = ({ qty }: UpdateQtyRequest): Observable<UpdateQtyResult | null> => {
    sent.push(qty);
    answers.push(new Subject());
    return answers.at(-1)!;
  };
  TestBed.configureTestingModule({ providers: [{ provide: ShoppingCartRest, useValue: { updateQty } }] });
  vi.spyOn(ToastHelper.prototype, 'showBottom').mockImplementation(async (text, ...args) => {
    told.push([text, ...args].join(' | '));
  });
  quantities = TestBed.inject(CartQuantities);
});

const keeps = (qty: number, status = ResponseState.Success) => ({ status, item: { ...line, qty } });

it('shows each wish at once, but sends only the last one after the one under way', async () => {
  for (const qty of [5, 6]) quantities.requestQty(line, qty);
  expect([quantities.displayedQty(line), sent]).toEqual([6, []]);
  vi.runAllTimers();
  for (const qty of [7, 8]) quantities.requestQty(line, qty);
  const settled = quantities.whenSettled();
  expect([quantities.displayedQty(line), sent]).toEqual([8, [6]]);
  answers[0].next(keeps(6));
  expect([quantities.displayedQty(line), sent]).toEqual([8, [6, 8]]);
  answers[1].next(keeps(8));
  expect([quantities.isPending, told, await settled]).toEqual([false, [], true]);
});

const outOfStock = 'Sorry, product only have {0} units in stock. | 37';

it.each<[string, UpdateQtyResult | HttpError['outcome'] | null, number, string[]]>([
  ['the shop keeps less', keeps(37, ResponseState.StockNotEnough), 37, [outOfStock]],
  ['the shop keeps less without a word', keeps(37), 37, [outOfStock]],
  ['the line has gone', { status: ResponseState.SystemError }, 4, [expect.stringContaining('has changed')]],
  ['an empty answer', null, 4, ['System error!']],
  ['a refusal, of which the customer has heard', 'refused', 4, []],
  ['no connection', 'unsent', 4, []],
  ['a lost answer: the wish stands until the shop says what it has', 'unknown', 100, []],
])('%s', async (_, end, qty, messages) => {
  const lines: unknown[] = [];
  quantities.settled$.subscribe((settled) => lines.push(settled));
  quantities.requestQty(line, 100);
  const settled = quantities.whenSettled();
  vi.runAllTimers();
  if (typeof end === 'string') answers[0].error({ outcome: end });
  else answers[0].next(end);
  expect([lines, told]).toEqual([[{ id: 7, qty, isAsRequested: false }], messages]);
  expect([await settled, sent]).toEqual([false, [100]]);
});

it('says nothing about a line that the customer has deleted meanwhile', () => {
  quantities.requestQty(line, 5);
  vi.runAllTimers();
  quantities.suppressMessages(line.id);
  answers[0].next({ status: ResponseState.SystemError });
  expect([quantities.isPending, told]).toEqual([false, []]);
});

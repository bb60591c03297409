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
let responses: Subject<UpdateQtyResult | null>[];
let quantities: CartQuantities;
let toasts: string[];

beforeEach(() => {
  vi.useFakeTimers();
  [sent, responses, toasts] = [[], [], []];
  const updateQty = ({ qty }: UpdateQtyRequest): Observable<UpdateQtyResult | null> => {
    sent.push(qty);
    responses.push(new Subject());
    return responses.at(-1)!;
  };
  TestBed.configureTestingModule({ providers: [{ provide: ShoppingCartRest, useValue: { updateQty } }] });
  vi.spyOn(ToastHelper.prototype, 'showBottom').mockImplementation(async (text, ...args) => {
    toasts.push([text, ...args].join(' | '));
  });
  quantities = TestBed.inject(CartQuantities);
});

const accepted = (qty: number, status = ResponseState.Success) => ({ status, item: { ...line, qty } });

it('shows each requested quantity at once, and sends only the last one after the pending request', async () => {
  for (const qty of [5, 6]) quantities.requestQty(line, qty);
  expect([quantities.displayedQty(line), sent]).toEqual([6, []]);
  vi.runAllTimers();
  for (const qty of [7, 8]) quantities.requestQty(line, qty);
  const settled = quantities.whenSettled();
  expect([quantities.displayedQty(line), sent]).toEqual([8, [6]]);
  responses[0].next(accepted(6));
  expect([quantities.displayedQty(line), sent]).toEqual([8, [6, 8]]);
  responses[1].next(accepted(8));
  expect([quantities.isPending, toasts, await settled]).toEqual([false, [], true]);
});

const STOCK_MESSAGE = 'Sorry, product only have {0} units in stock. | 37';

it.each<[string, UpdateQtyResult | HttpError['outcome'] | null, number, string[]]>([
  ['the server reduces the quantity', accepted(37, ResponseState.StockNotEnough), 37, [STOCK_MESSAGE]],
  ['the server reduces the quantity but reports success', accepted(37), 37, [STOCK_MESSAGE]],
  ['the line no longer exists', { status: ResponseState.SystemError }, 4, [expect.stringContaining('has changed')]],
  ['the response is empty', null, 4, ['System error!']],
  ['the request is refused, and its error was already shown', 'refused', 4, []],
  ['there is no connection', 'unsent', 4, []],
  ['the response is lost, and the requested quantity stays until the cart is reloaded', 'unknown', 100, []],
])('ends a change of the quantity when %s', async (_, outcome, qty, messages) => {
  const settledLines: unknown[] = [];
  quantities.settled$.subscribe((settled) => settledLines.push(settled));
  quantities.requestQty(line, 100);
  const settled = quantities.whenSettled();
  vi.runAllTimers();
  if (typeof outcome === 'string') responses[0].error({ outcome });
  else responses[0].next(outcome);
  expect([settledLines, toasts]).toEqual([[{ id: 7, qty, isAsRequested: false }], messages]);
  expect([await settled, sent]).toEqual([false, [100]]);
});

it('shows no message about a line that was deleted meanwhile', () => {
  quantities.requestQty(line, 5);
  vi.runAllTimers();
  quantities.suppressMessages(line.id);
  responses[0].next({ status: ResponseState.SystemError });
  expect([quantities.isPending, toasts]).toEqual([false, []]);
});

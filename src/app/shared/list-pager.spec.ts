import { TestBed } from '@angular/core/testing';
import { from, lastValueFrom, Observable, of, Subject, throwError } from 'rxjs';
import { HttpError } from '../core/http/http-error';
import { Customer } from '../core/records/session';
import { ClientInfo } from '../core/session/client-info';
import { ToastHelper } from '../core/toast-helper';
import { ListPage, ListPager, readPage } from './list-pager';
import { LoadReason } from './stale-data-policy';

const pagerOf = <T>(load: (page: number) => Observable<ListPage<T>>) =>
  TestBed.runInInjectionContext(() => new ListPager(load));

describe('ListPager', () => {
  let answers: Subject<ListPage<string>>[];
  let asked: number[];
  let pager: ListPager<string>;

  const answer = (i: number, rows: string[], last = false) => {
    answers[i].next({ rows, isLast: last });
    answers[i].complete();
  };

  beforeEach(() => {
    answers = [];
    asked = [];
    pager = pagerOf((page) => {
      asked.push(page);
      answers.push(new Subject());
      return answers.at(-1)!;
    });
  });

  it('adds pages until the last one and always ends the scroll event', () => {
    const target = { complete: vi.fn() };
    pager.reload('replace');
    pager.next({ target });
    expect(target.complete).toHaveBeenCalledTimes(1);
    answer(0, ['a']);
    pager.next({ target });
    answer(1, ['b'], true);
    expect(target.complete).toHaveBeenCalledTimes(2);
    pager.next({ target });
    expect(target.complete).toHaveBeenCalledTimes(3);
    expect([pager.rows, asked]).toEqual([
      ['a', 'b'],
      [1, 2],
    ]);
  });

  it('keeps rows and ticks until the shop has the deleted ones no more', async () => {
    vi.useFakeTimers();
    pager.reload('replace');
    answer(0, ['a', 'b'], true);
    const { onUnknownOutcome: unclear } = pager.deletionOptions((row) => row === 'a');
    const end = lastValueFrom(from(unclear()!));
    answer(1, ['a', 'b']);
    await vi.advanceTimersByTimeAsync(1000);
    expect(pager.rows).toEqual(['a', 'b']);
    answer(2, ['b']);
    ((await end) as () => void)();
    expect(pager.rows).toEqual(['b']);
  });

  it('drops an answer that a newer query has overtaken', () => {
    const target = { complete: vi.fn() };
    pager.reload('replace');
    answer(0, ['old']);
    pager.next({ target });
    pager.reload('replace');
    answer(1, ['late']);
    expect(target.complete).toHaveBeenCalled();
    expect([pager.rows, pager.loading]).toEqual([[], true]);
    answer(2, ['new']);
    expect([pager.rows, pager.page]).toEqual([['new'], 1]);
  });

  it.each(['refresh', 'replace'] as const)('loads anew although a row was deleted meanwhile: %s', (why) => {
    pager.reload('replace');
    answer(0, ['a', 'b']);
    pager.reload(why);
    pager.remove((row) => row === 'a');
    answer(2, ['b'], true);
    expect([pager.rows, asked]).toEqual([['b'], [1, 1, 1]]);
  });

  it('keeps what is left when one deletion follows another, whatever is on its way', () => {
    const told = vi.fn();
    pager.reload('replace');
    answer(0, ['a', 'b', 'c']);
    pager.remove((row) => row === 'a');
    // nobody knows yet whether this one has gone
    from(pager.deletionOptions((row) => row === 'c').onUnknownOutcome()!).subscribe(told);
    expect(told).not.toHaveBeenCalled();
    pager.reload('refresh');
    pager.remove((row) => row === 'b');
    expect(pager.rows).toEqual(['c']);
    answer(answers.length - 1, ['c', 'd', 'e']);
    expect([pager.rows, pager.loading]).toEqual([['c', 'd', 'e'], false]);
  });

  it('looks for a row of the last page also while that is on its way once more', () => {
    const told = vi.fn();
    pager.reload('replace');
    answer(0, ['a', 'b']);
    pager.next();
    answer(1, ['c', 'd']);
    pager.remove((row) => row === 'a');
    from(pager.deletionOptions((row) => row === 'd').onUnknownOutcome()!).subscribe(told);
    answer(3, ['b', 'c']);
    expect(told).not.toHaveBeenCalled();
  });

  it('goes on behind its rows after one deletion has followed another', () => {
    pager.reload('replace');
    answer(0, ['a', 'b']);
    pager.next();
    answer(1, ['c', 'd']);
    pager.remove((row) => row === 'a');
    pager.remove((row) => row === 'b');
    answer(3, ['c', 'd']);
    pager.next();
    answer(4, ['e'], true);
    expect([pager.rows, asked]).toEqual([
      ['c', 'd', 'e'],
      [1, 2, 2, 1, 2],
    ]);
  });

  it('skips nothing when a deletion was followed by no renewal', () => {
    pager.reload('replace');
    answer(0, ['a', 'b']);
    pager.reload('refresh');
    pager.remove((row) => row === 'a');
    answers[2].error({});
    pager.next();
    answer(3, ['b', 'c']);
    expect([pager.rows, asked]).toEqual([
      ['b', 'c'],
      [1, 1, 1, 1],
    ]);
  });

  it('asks again for a page that failed', () => {
    const failure = { fatal: true } as HttpError;
    let fail = true;
    pager = pagerOf((page) => {
      asked.push(page);
      answers.push(new Subject());
      return fail ? throwError(() => failure) : answers.at(-1)!;
    });
    pager.reload('replace');
    expect([pager.error, pager.loading]).toEqual([failure, false]);
    fail = false;
    pager.next();
    answer(1, [], true);
    expect([asked, pager.error, pager.isEmpty, pager.isComplete]).toEqual([[1, 1], undefined, true, true]);
  });
});

describe('a list that the customer works on', () => {
  class Numbers extends ListPager<{ id: number }, { text: string }> {
    protected override keyOf = ({ id }: { id: number }) => id;
  }
  let stock: number[];
  let asked: [number, string][];
  let pager: Numbers;
  /** The shop sends nothing. */
  let isLost: boolean;
  const ids = () => pager.rows.map(({ id }) => id);

  beforeEach(() => {
    stock = Array.from({ length: 11 }, (_, i) => i + 1);
    asked = [];
    isLost = false;
    ClientInfo.instance.customer = { id: 7 } as Customer;
    TestBed.configureTestingModule({ providers: [{ provide: ToastHelper, useValue: { show: vi.fn() } }] });
    const typed = { text: '' };
    const load = (page: number, { text }: { text: string }) => {
      asked.push([page, text]);
      const datas = stock.slice((page - 1) * 4, page * 4).map((id) => ({ id }));
      return of(readPage.fromPageData(isLost ? null : { datas, page, size: 4, total: stock.length }));
    };
    pager = TestBed.runInInjectionContext(() => new Numbers(load, typed));
    pager.next();
    typed.text = 'not asked for yet';
    pager.next();
  });

  it.each([
    ['one row', [2], [1, 3, 4, 5, 6, 7, 8, 9]],
    ['a page and more', [1, 2, 3, 4, 5], [6, 7, 8, 9]],
    ['all of them', [1, 2, 3, 4, 5, 6, 7, 8], [9, 10, 11]],
  ])('skips nothing after %s was deleted', (_, gone, left) => {
    stock = stock.filter((id) => !gone.includes(id));
    pager.remove(({ id }) => gone.includes(id));
    expect([ids(), pager.total]).toEqual([left, stock.length]);
    while (!pager.isComplete) pager.next();
    expect(ids()).toEqual(stock);
  });

  it('asks for all that was read when it is loaded anew, and goes on from there', () => {
    stock = stock.filter((id) => id !== 3);
    pager.reload('refresh');
    expect([ids(), pager.page]).toEqual([[1, 2, 4, 5, 6, 7, 8, 9], 2]);
    pager.next();
    expect([ids(), pager.isComplete]).toEqual([stock, true]);
  });

  it('starts from its first page for whoever pulled it down', () => {
    pager.reload('pull-to-refresh');
    expect(ids()).toEqual([1, 2, 3, 4]);
  });

  it('goes on from its first page, also when that could not be renewed', () => {
    isLost = true;
    pager.keepOnlyFirstPage();
    pager.reload('refresh');
    expect(ids()).toEqual([1, 2, 3, 4]);
    isLost = false;
    while (!pager.isComplete) pager.next();
    expect(ids()).toEqual(stock);
  });

  it.each<[LoadReason, string, boolean]>([
    ['refresh', 'the same customer', true],
    ['pull-to-refresh', 'the same customer', true],
    ['invalidated', 'the same customer', false],
    ['refresh', 'another one', false],
  ])('whether rows stay that can not be renewed: %s, %s', (why, who, stays) => {
    const { rows, page } = pager;
    isLost = true;
    if (who === 'another one') ClientInfo.instance.customer = { id: 8 } as Customer;
    pager.reload(why);
    expect([pager.rows, pager.page, !!pager.error]).toEqual(stays ? [rows, page, false] : [[], 0, true]);
  });

  it('asks one question with all pages, until there is another', () => {
    pager.updateQuery({ text: 'jade' });
    pager.next();
    expect(asked).toEqual([
      [1, ''],
      [2, ''],
      [1, 'jade'],
      [2, 'jade'],
    ]);
  });
});

it('shows a long list from its top without asking again', () => {
  const load = vi.fn(() => of({ rows: Array.from({ length: 50 }, (_, i) => i), isLast: true }));
  const pager = pagerOf(load);
  pager.next();
  pager.showFirstRows();
  expect([pager.rows.length, pager.isComplete]).toEqual([20, false]);
  pager.next();
  pager.next();
  expect([pager.rows.length, pager.isComplete, load.mock.calls.length]).toEqual([50, true, 1]);
});

it.each([
  ['total not reached', readPage.fromPageData({ datas: [1], page: 2, size: 20, total: 41 }), false],
  ['total reached', readPage.fromPageData({ datas: [1], page: 2, size: 20, total: 40 }), true],
  ['pages left', readPage.fromPageCount([1], 1, 2), false],
  ['last page', readPage.fromPageCount([1], 2, 2), true],
  ['rows left', readPage.fromRowCount([1], 1, 10, 11), false],
  ['all rows', readPage.fromRowCount([1], 2, 10, 20), true],
  ['full page', readPage.fromRows(Array(20).fill(1)), false],
  ['short page', readPage.fromRows([1]), true],
  ['no rows', readPage.fromPageCount([], 1, 9), true],
])('a list ends: %s', (_, page, last) => expect(page.isLast).toBe(last));

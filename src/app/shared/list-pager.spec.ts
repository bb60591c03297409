import { TestBed } from '@angular/core/testing';
import { from, lastValueFrom, Observable, of, Subject, throwError } from 'rxjs';
import { HttpError } from '../core/http/http-error';
import { Customer } from '../core/records/session';
import { ClientInfo } from '../core/session/client-info';
import { ToastHelper } from '../core/toast-helper';
import { byId, ListPage, ListPager, readPage } from './list-pager';
import { LoadReason } from './stale-data-policy';

const pagerOf = <T>(load: (page: number) => Observable<ListPage<T>>) =>
  TestBed.runInInjectionContext(() => new ListPager(load));

describe('ListPager', () => {
  let responses: Subject<ListPage<string>>[];
  let requests: number[];
  let pager: ListPager<string>;

  const respond = (i: number, rows: string[], last = false) => {
    responses[i].next({ rows, isLast: last });
    responses[i].complete();
  };

  beforeEach(() => {
    responses = [];
    requests = [];
    pager = pagerOf((page) => {
      requests.push(page);
      responses.push(new Subject());
      return responses.at(-1)!;
    });
  });

  it('appends pages up to the last one', () => {
    pager.reload('first-load');
    pager.next();
    respond(0, ['a']);
    pager.next();
    respond(1, ['b'], true);
    pager.next();
    expect([pager.rows, requests]).toEqual([
      ['a', 'b'],
      [1, 2],
    ]);
  });

  it('keeps rows whose deletion has an unknown outcome, until the server no longer lists them', async () => {
    vi.useFakeTimers();
    pager.reload('first-load');
    respond(0, ['a', 'b'], true);
    const { onUnknownOutcome } = pager.deletionOptions((row) => row === 'a');
    const resolution = lastValueFrom(from(onUnknownOutcome()!));
    respond(1, ['a', 'b']);
    await vi.advanceTimersByTimeAsync(1000);
    expect(pager.rows).toEqual(['a', 'b']);
    respond(2, ['b']);
    ((await resolution) as () => void)();
    expect(pager.rows).toEqual(['b']);
  });

  it('ignores a response that arrives after a reload was started', () => {
    pager.reload('first-load');
    respond(0, ['old']);
    pager.next();
    pager.reload('first-load');
    respond(1, ['late']);
    expect([pager.rows, pager.loading]).toEqual([[], true]);
    respond(2, ['new']);
    expect([pager.rows, pager.page]).toEqual([['new'], 1]);
  });

  it('completes the event of a refresher after an error, a success or another reload', () => {
    const target = { complete: vi.fn() };
    const ends = [() => responses[0].error({}), () => respond(1, []), () => pager.reload('refresh')];
    for (const [i, end] of ends.entries()) {
      pager.reload('pull-to-refresh', { target });
      expect(target.complete).toHaveBeenCalledTimes(i);
      end();
      expect(target.complete).toHaveBeenCalledTimes(i + 1);
    }
  });

  it.each(['refresh', 'first-load'] as const)('restarts a pending reload when a row is deleted: %s', (reason) => {
    pager.reload('first-load');
    respond(0, ['a', 'b']);
    pager.reload(reason);
    pager.remove((row) => row === 'a');
    respond(2, ['b'], true);
    expect([pager.rows, requests]).toEqual([['b'], [1, 1, 1]]);
  });

  it('keeps the remaining rows when a second deletion interrupts the requests after the first one', () => {
    const onResolved = vi.fn();
    pager.reload('first-load');
    respond(0, ['a', 'b', 'c']);
    pager.remove((row) => row === 'a');
    // the outcome of this deletion is unknown
    from(pager.deletionOptions((row) => row === 'c').onUnknownOutcome()!).subscribe(onResolved);
    expect(onResolved).not.toHaveBeenCalled();
    pager.reload('refresh');
    pager.remove((row) => row === 'b');
    expect(pager.rows).toEqual(['c']);
    respond(responses.length - 1, ['c', 'd', 'e']);
    expect([pager.rows, pager.loading]).toEqual([['c', 'd', 'e'], false]);
  });

  it('checks all loaded pages for a deleted row, also while the last page is loaded again', () => {
    const onResolved = vi.fn();
    pager.reload('first-load');
    respond(0, ['a', 'b']);
    pager.next();
    respond(1, ['c', 'd']);
    pager.remove((row) => row === 'a');
    from(pager.deletionOptions((row) => row === 'd').onUnknownOutcome()!).subscribe(onResolved);
    respond(3, ['b', 'c']);
    expect(onResolved).not.toHaveBeenCalled();
  });

  it('loads the next page after two deletions in a row', () => {
    pager.reload('first-load');
    respond(0, ['a', 'b']);
    pager.next();
    respond(1, ['c', 'd']);
    pager.remove((row) => row === 'a');
    pager.remove((row) => row === 'b');
    respond(3, ['c', 'd']);
    pager.next();
    respond(4, ['e'], true);
    expect([pager.rows, requests]).toEqual([
      ['c', 'd', 'e'],
      [1, 2, 2, 1, 2],
    ]);
  });

  it('skips no row if the reload after a deletion fails', () => {
    pager.reload('first-load');
    respond(0, ['a', 'b']);
    pager.reload('refresh');
    pager.remove((row) => row === 'a');
    responses[2].error({});
    pager.next();
    respond(3, ['b', 'c']);
    expect([pager.rows, requests]).toEqual([
      ['b', 'c'],
      [1, 1, 1, 1],
    ]);
  });

  it('requests a failed page again', () => {
    const error = { fatal: true } as HttpError;
    let isFailing = true;
    pager = pagerOf((page) => {
      requests.push(page);
      responses.push(new Subject());
      return isFailing ? throwError(() => error) : responses.at(-1)!;
    });
    pager.reload('first-load');
    expect([pager.error, pager.loading]).toEqual([error, false]);
    isFailing = false;
    pager.next();
    respond(1, [], true);
    expect([requests, pager.error, pager.isEmpty, pager.isComplete]).toEqual([[1, 1], undefined, true, true]);
  });
});

describe('ListPager with a query and numbered rows', () => {
  let serverRows: number[];
  let requests: [number, string][];
  let pager: ListPager<{ id: number }, { text: string }>;
  /** Whether the server returns empty responses. */
  let isResponseEmpty: boolean;
  const ids = () => pager.rows.map(({ id }) => id);

  beforeEach(() => {
    serverRows = Array.from({ length: 11 }, (_, i) => i + 1);
    requests = [];
    isResponseEmpty = false;
    ClientInfo.instance.customer = { id: 7 } as Customer;
    TestBed.configureTestingModule({ providers: [{ provide: ToastHelper, useValue: { show: vi.fn() } }] });
    const form = { text: '' };
    const load = (page: number, { text }: { text: string }) => {
      requests.push([page, text]);
      const datas = serverRows.slice((page - 1) * 4, page * 4).map((id) => ({ id }));
      return of(readPage.fromPageData(isResponseEmpty ? null : { datas, page, size: 4, total: serverRows.length }));
    };
    pager = TestBed.runInInjectionContext(() => new ListPager(load, byId, form));
    pager.next();
    form.text = 'not submitted yet';
    pager.next();
  });

  it.each([
    ['one row', [2], [1, 3, 4, 5, 6, 7, 8, 9]],
    ['a page and more', [1, 2, 3, 4, 5], [6, 7, 8, 9]],
    ['all rows', [1, 2, 3, 4, 5, 6, 7, 8], [9, 10, 11]],
  ])('skips no row after the deletion of %s', (_, deleted, remaining) => {
    serverRows = serverRows.filter((id) => !deleted.includes(id));
    pager.remove(({ id }) => deleted.includes(id));
    expect([ids(), pager.total]).toEqual([remaining, serverRows.length]);
    while (!pager.isComplete) pager.next();
    expect(ids()).toEqual(serverRows);
  });

  it('a refresh reloads all pages loaded so far, and scrolling continues after them', () => {
    serverRows = serverRows.filter((id) => id !== 3);
    pager.reload('refresh');
    expect([ids(), pager.page]).toEqual([[1, 2, 4, 5, 6, 7, 8, 9], 2]);
    pager.next();
    expect([ids(), pager.isComplete]).toEqual([serverRows, true]);
  });

  it('a pull-to-refresh reloads only the first page', () => {
    pager.reload('pull-to-refresh');
    expect(ids()).toEqual([1, 2, 3, 4]);
  });

  it('keepOnlyFirstPage() lets scrolling continue with the second page, also after a failed refresh', () => {
    isResponseEmpty = true;
    pager.keepOnlyFirstPage();
    pager.reload('refresh');
    expect(ids()).toEqual([1, 2, 3, 4]);
    isResponseEmpty = false;
    while (!pager.isComplete) pager.next();
    expect(ids()).toEqual(serverRows);
  });

  it.each<[LoadReason, string, boolean]>([
    ['refresh', 'the same customer', true],
    ['pull-to-refresh', 'the same customer', true],
    ['invalidated', 'the same customer', false],
    ['refresh', 'another customer', false],
  ])('keeps its rows after a failed reload only if they are not outdated: %s, %s', (reason, customer, isKept) => {
    const { rows, page } = pager;
    isResponseEmpty = true;
    if (customer === 'another customer') ClientInfo.instance.customer = { id: 8 } as Customer;
    pager.reload(reason);
    expect([pager.rows, pager.page, !!pager.error]).toEqual(isKept ? [rows, page, false] : [[], 0, true]);
  });

  it('requests all pages with the same query until updateQuery() is called', () => {
    pager.updateQuery({ text: 'jade' });
    pager.next();
    expect(requests).toEqual([
      [1, ''],
      [2, ''],
      [1, 'jade'],
      [2, 'jade'],
    ]);
  });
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
])('readPage recognizes the last page: %s', (_, page, last) => expect(page.isLast).toBe(last));

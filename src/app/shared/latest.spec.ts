import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { Latest, TapGuard } from './latest';

it('lets only the newest request answer, and none when the page has gone', () => {
  const [old, recent] = [new Subject<string>(), new Subject<string>()];
  const latest = TestBed.runInInjectionContext(() => new Latest());
  const seen: string[] = [];
  latest.of(old).subscribe((value) => seen.push(value));
  latest.of(recent).subscribe((value) => seen.push(value));
  old.next('old');
  recent.next('new');
  expect(seen).toEqual(['new']);
  TestBed.resetTestingModule();
  expect(recent.observed).toBe(false);
});

it('ignores a second tap until the first has its answer, whatever that is', () => {
  const guard = new TapGuard();
  const order = new Subject<void>();
  const request = new Subject<void>();
  guard.once(order).subscribe({ error: () => undefined });
  guard.once(request).subscribe();
  expect([guard.busy, request.observed]).toEqual([true, false]);
  order.error('failed');
  guard.once(request).subscribe();
  expect(request.observed).toBe(true);
});

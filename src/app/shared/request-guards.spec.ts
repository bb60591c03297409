import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { LatestRequest, SubmitGuard } from './request-guards';

it('lets only the newest request answer, and none when the page has gone', () => {
  const [old, recent] = [new Subject<string>(), new Subject<string>()];
  const latest = TestBed.runInInjectionContext(() => new LatestRequest());
  const seen: string[] = [];
  latest.switchTo(old).subscribe((value) => seen.push(value));
  latest.switchTo(recent).subscribe((value) => seen.push(value));
  old.next('old');
  recent.next('new');
  expect(seen).toEqual(['new']);
  TestBed.resetTestingModule();
  expect(recent.observed).toBe(false);
});

it('ignores a second tap until the first has its answer, whatever that is', () => {
  const guard = new SubmitGuard();
  const order = new Subject<void>();
  const request = new Subject<void>();
  guard.exhaust(order).subscribe({ error: () => undefined });
  guard.exhaust(request).subscribe();
  expect([guard.isPending, request.observed]).toEqual([true, false]);
  order.error('failed');
  guard.exhaust(request).subscribe();
  expect(request.observed).toBe(true);
});

import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { LatestRequest, SubmitGuard } from './request-guards';

it('LatestRequest emits only the newest response, and cancels it when the component is destroyed', () => {
  const [first, second] = [new Subject<string>(), new Subject<string>()];
  const latest = TestBed.runInInjectionContext(() => new LatestRequest());
  const values: string[] = [];
  latest.switchTo(first).subscribe((value) => values.push(value));
  latest.switchTo(second).subscribe((value) => values.push(value));
  first.next('old');
  second.next('new');
  expect(values).toEqual(['new']);
  TestBed.resetTestingModule();
  expect(second.observed).toBe(false);
});

it('SubmitGuard ignores further requests until the first one has succeeded or failed', () => {
  const guard = new SubmitGuard();
  const first = new Subject<void>();
  const second = new Subject<void>();
  guard.exhaust(first).subscribe({ error: () => undefined });
  guard.exhaust(second).subscribe();
  expect([guard.isPending, second.observed]).toEqual([true, false]);
  first.error('failed');
  guard.exhaust(second).subscribe();
  expect(second.observed).toBe(true);
});

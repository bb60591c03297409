import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CountdownBase } from './countdown';

@Component({ template: `{{ remaining.s2 }}` })
class TestCountdown extends CountdownBase {}

it('a countdown stays at one second when its time is over, and emits `finished` once, a second later', () => {
  vi.useFakeTimers();
  const { componentInstance: countdown, nativeElement: element } = TestBed.createComponent(TestCountdown);
  const onFinished = vi.fn();
  countdown.finished.subscribe(onFinished);
  countdown.endTime = Date.now() + 3000;
  vi.advanceTimersByTime(1000);
  expect([element.textContent, onFinished.mock.calls.length]).toEqual(['2', 0]);
  vi.advanceTimersByTime(2000);
  expect(onFinished).not.toHaveBeenCalled();
  vi.advanceTimersByTime(3000);
  expect([element.textContent, onFinished.mock.calls.length]).toEqual(['1', 1]);
});

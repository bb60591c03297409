import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CountdownBase } from './countdown';

@Component({ template: `{{ remaining.s2 }}` })
class TestCountdown extends CountdownBase {}

it('a countdown emits `finished` once when its time is over', () => {
  vi.useFakeTimers();
  const { componentInstance: countdown, nativeElement: element } = TestBed.createComponent(TestCountdown);
  const onFinished = vi.fn();
  countdown.finished.subscribe(onFinished);
  countdown.endTime = Date.now() + 2000;
  vi.advanceTimersByTime(1000);
  expect([element.textContent, onFinished.mock.calls.length]).toEqual(['1', 0]);
  vi.advanceTimersByTime(5000);
  expect([element.textContent, onFinished.mock.calls.length]).toEqual(['0', 1]);
});

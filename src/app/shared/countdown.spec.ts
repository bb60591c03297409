import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Countdown } from './countdown';

@Component({ template: `{{ remaining.s2 }}` })
class Kitchen extends Countdown {}

it('says once that its time is over', () => {
  vi.useFakeTimers();
  const { componentInstance: clock, nativeElement: face } = TestBed.createComponent(Kitchen);
  const over = vi.fn();
  clock.finished.subscribe(over);
  clock.endTime = Date.now() + 2000;
  vi.advanceTimersByTime(1000);
  expect([face.textContent, over.mock.calls.length]).toEqual(['1', 0]);
  vi.advanceTimersByTime(5000);
  expect([face.textContent, over.mock.calls.length]).toEqual(['0', 1]);
});

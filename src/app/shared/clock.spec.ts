import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Clock } from './clock';

@Component({ template: `{{ left.s2 }}` })
class Kitchen extends Clock {}

it('says once that its time is over', () => {
  vi.useFakeTimers();
  const { componentInstance: clock, nativeElement: face } = TestBed.createComponent(Kitchen);
  const over = vi.fn();
  clock.over.subscribe(over);
  clock.end = Date.now() + 2000;
  vi.advanceTimersByTime(1000);
  expect([face.textContent, over.mock.calls.length]).toEqual(['1', 0]);
  vi.advanceTimersByTime(5000);
  expect([face.textContent, over.mock.calls.length]).toEqual(['0', 1]);
});

import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LongListComponent } from './long-list.component';

@Component({
  imports: [LongListComponent],
  template: `<div zvLongList #list [rows]="rows">
    <ng-template let-row>{{ row }} </ng-template>
  </div>`,
})
class Host {
  rows = Array.from({ length: 30 }, (_, i) => i);
}

it('draws a long list bit by bit, and keeps what is drawn when more rows come', () => {
  vi.useFakeTimers();
  const fixture = TestBed.createComponent(Host);
  const host: HTMLElement = fixture.nativeElement;
  const drawn = () => {
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
    return host.textContent!.trim().split(/\s+/).length;
  };
  expect(drawn()).toBeLessThan(10);
  vi.advanceTimersByTime(5000);
  expect(drawn()).toBe(30);
  fixture.componentInstance.rows = [...fixture.componentInstance.rows, 30, 31, 32, 33, 34, 35, 36];
  expect(drawn()).toBe(30);
  vi.advanceTimersByTime(5000);
  expect(drawn()).toBe(37);
  fixture.componentInstance.rows = [7, 8];
  expect(drawn()).toBe(2);
});

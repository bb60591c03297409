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

it('renders a long list in steps, and keeps the rendered rows when more are added', () => {
  vi.useFakeTimers();
  const fixture = TestBed.createComponent(Host);
  const host: HTMLElement = fixture.nativeElement;
  const countRenderedRows = () => {
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
    return host.textContent!.trim().split(/\s+/).length;
  };
  expect(countRenderedRows()).toBeLessThan(10);
  vi.advanceTimersByTime(5000);
  expect(countRenderedRows()).toBe(30);
  fixture.componentInstance.rows = [...fixture.componentInstance.rows, 30, 31, 32, 33, 34, 35, 36];
  expect(countRenderedRows()).toBe(30);
  vi.advanceTimersByTime(5000);
  expect(countRenderedRows()).toBe(37);
  fixture.componentInstance.rows = [7, 8];
  expect(countRenderedRows()).toBe(2);
});

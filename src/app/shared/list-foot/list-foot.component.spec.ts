import { TestBed } from '@angular/core/testing';
import { ListFootComponent } from './list-foot.component';

it('loads pages until the end of the list is far away, but never the first page', () => {
  let notify!: (entries: { isIntersecting: boolean }[]) => void;
  const observe = vi.fn();
  vi.spyOn(globalThis, 'IntersectionObserver').mockImplementation(function (callback: IntersectionObserverCallback) {
    notify = callback as never;
    return { observe, disconnect: vi.fn() };
  });
  const pager = { loading: false, isComplete: false, page: 0, next: vi.fn() };
  const fixture = TestBed.createComponent(ListFootComponent);
  fixture.componentInstance.pager = pager;
  fixture.detectChanges();
  notify([{ isIntersecting: true }]);
  expect(pager.next).not.toHaveBeenCalled();

  const observedCount = observe.mock.calls.length;
  for (const loading of [true, false]) {
    Object.assign(pager, { loading, page: 1 });
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
  }
  // each new observation reports whether the end is near
  expect(observe).toHaveBeenCalledTimes(observedCount + 1);
  notify([{ isIntersecting: false }, { isIntersecting: true }]);
  expect(pager.next).toHaveBeenCalledTimes(1);
});

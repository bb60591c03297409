import { TestBed } from '@angular/core/testing';
import { GlobalModalComponent, GlobalModalProps } from './global-modal.component';

function open(props: GlobalModalProps) {
  const fixture = TestBed.createComponent(GlobalModalComponent);
  const dismiss = vi.fn();
  Object.assign(fixture.componentInstance, props, { modal: { dismiss } });
  fixture.detectChanges();
  const tap = (selector: string) => fixture.nativeElement.querySelector(selector).click();
  return { dismiss, tap, element: fixture.nativeElement as HTMLElement };
}

it.each([
  ['undefined', undefined, true],
  ['true', true, true],
  ['a promise', Promise.resolve(false), true],
  ['false', false, false],
])('closes after a button handler unless it returns false: %s', (_, response, closes) => {
  const handler = vi.fn(() => response);
  const { dismiss, tap } = open({ buttons: [{ text: 'Confirm', cssClass: 'zvorange-btn', handler }] });
  tap('.btn.zvorange-btn');
  tap('.btn.zvorange-btn');
  // a second tap is ignored while the modal closes
  expect([handler.mock.calls.length, dismiss.mock.calls.length]).toEqual(closes ? [1, 1] : [2, 0]);
});

it('runs the callback of an action in the content, and stays open', () => {
  const callback = vi.fn();
  const { dismiss, tap, element } = open({
    content: 'Read <span class="more-details">more</span><img src="x" onerror="alert(1)">',
    actions: [
      { selector: '.not-there', callback },
      { selector: '.more-details', callback },
    ],
  });
  tap('.more-details');
  expect([callback.mock.calls.length, dismiss.mock.calls.length]).toEqual([1, 0]);
  expect(element.innerHTML).not.toContain('onerror');
});

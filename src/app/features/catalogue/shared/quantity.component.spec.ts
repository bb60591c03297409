import { TestBed } from '@angular/core/testing';
import { ToastHelper } from '../../../core/toast-helper';
import { QuantityComponent } from './quantity.component';

it.each([
  // typed text, minimum, quantity while typing, quantity after leaving the field, whether a message is shown
  ['60', undefined, 60, 60, false],
  ['2.5', undefined, 2, 2, false],
  ['1a2', undefined, 12, 12, false],
  ['1.500', undefined, 1500, 1500, false],
  ['２０', undefined, 20, 20, false],
  ['12,000', undefined, 9999, 9999, false],
  ['0.500', undefined, 0, 1, true],
  ['', undefined, 0, 1, true],
  ['-3', undefined, 0, 1, true],
  ['abc', undefined, 0, 1, true],
  ['99999', undefined, 9999, 9999, false],
  ['3', 5, 3, 5, true],
  ['5', 5, 5, 5, false],
])(
  'corrects the typed quantity "%s" when the field is left, with a minimum of %s',
  (text, minOrder, typing, corrected, isToastShown) => {
    const toast = vi.spyOn(ToastHelper.prototype, 'showBottom').mockResolvedValue();
    const fixture = TestBed.createComponent(QuantityComponent);
    fixture.componentRef.setInput('qty', 7);
    fixture.componentRef.setInput('minOrder', minOrder);
    fixture.detectChanges();
    const field: HTMLInputElement = fixture.nativeElement.querySelector('input');
    field.value = text;
    field.dispatchEvent(new Event('input'));
    expect(fixture.componentInstance.qty).toBe(typing);
    field.dispatchEvent(new Event('blur'));
    expect([fixture.componentInstance.qty, field.value]).toEqual([corrected, String(corrected)]);
    expect(toast).toHaveBeenCalledTimes(isToastShown ? 1 : 0);
  },
);

it('removes everything but digits while typing if `maxDigits` is set', () => {
  const fixture = TestBed.createComponent(QuantityComponent);
  fixture.componentRef.setInput('qty', 7);
  fixture.componentRef.setInput('maxDigits', 4);
  fixture.detectChanges();
  const field: HTMLInputElement = fixture.nativeElement.querySelector('input');
  for (const typed of [[...'1.500'], [...'15000'], ['1.500']]) {
    field.value = '';
    for (const text of typed) {
      field.value += text;
      field.dispatchEvent(new Event('input'));
    }
    expect([fixture.componentInstance.qty, field.value]).toEqual([1500, '1500']);
  }
  // another digit at the start must not push out the last one
  field.value = '21500';
  field.dispatchEvent(new Event('input'));
  expect([fixture.componentInstance.qty, field.value]).toEqual([1500, '1500']);
  // while a Japanese keyboard composes digits, only the quantity is corrected
  field.value = '15000';
  field.dispatchEvent(new InputEvent('input', { isComposing: true }));
  fixture.detectChanges();
  expect([fixture.componentInstance.qty, field.value]).toEqual([1500, '15000']);
  field.dispatchEvent(new CompositionEvent('compositionend'));
  expect([fixture.componentInstance.qty, field.value]).toEqual([1500, '1500']);
  // "Add To Cart" may correct the quantity meanwhile
  field.value = '1';
  field.dispatchEvent(new InputEvent('input', { isComposing: true }));
  fixture.componentInstance.setQty(3);
  fixture.componentRef.changeDetectorRef.markForCheck();
  fixture.detectChanges();
  expect(field.value).toBe('3');
});

it('keeps the buttons between the minimum and the maximum of a cart line', () => {
  vi.spyOn(ToastHelper.prototype, 'showBottom').mockResolvedValue();
  const step = (button: number, qty: number, minOrder?: number) => {
    const fixture = TestBed.createComponent(QuantityComponent);
    fixture.componentRef.setInput('qty', qty);
    fixture.componentRef.setInput('minOrder', minOrder);
    fixture.detectChanges();
    fixture.nativeElement.querySelectorAll('button')[button].click();
    return fixture.componentInstance.qty;
  };
  expect([step(0, 5, 5), step(0, 6, 5), step(0, 1, 5), step(0, 1), step(1, 1), step(1, 9999)]).toEqual([
    5, 5, 5, 1, 2, 9999,
  ]);
});

it.each([
  // typed text, quantity afterwards, whether the removal is requested, whether a message is shown
  ['0', 7, true, false],
  ['', 7, false, false],
  ['-3', 7, false, true],
  ['12', 9, false, true],
])(
  'where the product can be removed, typing "%s" over 7 with 9 in stock leaves %i',
  (text, corrected, isRemovalRequested, isToastShown) => {
    const toast = vi.spyOn(ToastHelper.prototype, 'showBottom').mockResolvedValue();
    const fixture = TestBed.createComponent(QuantityComponent);
    fixture.componentRef.setInput('qty', 7);
    fixture.componentRef.setInput('max', 9);
    const onRemoveRequested = vi.fn();
    fixture.componentInstance.removeRequested.subscribe(onRemoveRequested);
    fixture.detectChanges();
    const field: HTMLInputElement = fixture.nativeElement.querySelector('input');
    field.dispatchEvent(new Event('focus'));
    field.value = text;
    field.dispatchEvent(new Event('input'));
    fixture.detectChanges();
    expect(field.value).toBe(text);
    field.dispatchEvent(new Event('blur'));
    expect([fixture.componentInstance.qty, field.value]).toEqual([corrected, String(corrected)]);
    expect([onRemoveRequested.mock.calls.length, toast.mock.calls.length]).toEqual([
      Number(isRemovalRequested),
      Number(isToastShown),
    ]);
  },
);

import { TestBed } from '@angular/core/testing';
import { ToastHelper } from '../../../core/toast-helper';
import { QuantityComponent } from './quantity.component';

it.each([
  // typed, least, while typing, when the field is left, told
  ['60', undefined, 60, 60, false],
  ['2.5', undefined, 2, 2, false],
  ['1a2', undefined, 12, 12, false],
  ['1.500', undefined, 1500, 1500, false],
  ['12,000', undefined, 9999, 9999, false],
  ['0.500', undefined, 0, 1, true],
  ['', undefined, 0, 1, true],
  ['-3', undefined, 0, 1, true],
  ['abc', undefined, 0, 1, true],
  ['99999', undefined, 9999, 9999, false],
  ['3', 5, 3, 5, true],
  ['5', 5, 5, 5, false],
])('"%s" with a least quantity of %s', (text, minOrder, typing, left, isTold) => {
  const told = vi.spyOn(ToastHelper.prototype, 'showBottom').mockResolvedValue();
  const fixture = TestBed.createComponent(QuantityComponent);
  fixture.componentRef.setInput('qty', 7);
  fixture.componentRef.setInput('minOrder', minOrder);
  fixture.detectChanges();
  const field: HTMLInputElement = fixture.nativeElement.querySelector('input');
  field.value = text;
  field.dispatchEvent(new Event('input'));
  expect(fixture.componentInstance.qty).toBe(typing);
  field.dispatchEvent(new Event('change'));
  expect([fixture.componentInstance.qty, field.value]).toEqual([left, String(left)]);
  expect(told).toHaveBeenCalledTimes(isTold ? 1 : 0);
});

it('keeps only the digits of what is typed if their number is limited', () => {
  const fixture = TestBed.createComponent(QuantityComponent);
  fixture.componentRef.setInput('qty', 7);
  fixture.componentRef.setInput('maxDigits', 4);
  fixture.detectChanges();
  const field: HTMLInputElement = fixture.nativeElement.querySelector('input');
  field.value = '';
  for (const key of '1.500') {
    field.value += key;
    field.dispatchEvent(new Event('input'));
  }
  expect([fixture.componentInstance.qty, field.value]).toEqual([1500, '1500']);
});

it('steps between the least quantity and what a cart line takes', () => {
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
  // typed, where it can be emptied, left, asks whether the goods may go, told
  ['0', 7, true, false],
  ['', 7, false, false],
  ['-3', 7, false, true],
  ['12', 9, false, true],
])('"%s" of 7, with 9 in stock', (text, left, isEmptied, isTold) => {
  const told = vi.spyOn(ToastHelper.prototype, 'showBottom').mockResolvedValue();
  const fixture = TestBed.createComponent(QuantityComponent);
  fixture.componentRef.setInput('qty', 7);
  fixture.componentRef.setInput('max', 9);
  const emptied = vi.fn();
  fixture.componentInstance.removeRequested.subscribe(emptied);
  fixture.detectChanges();
  const field: HTMLInputElement = fixture.nativeElement.querySelector('input');
  field.dispatchEvent(new Event('focus'));
  field.value = text;
  field.dispatchEvent(new Event('input'));
  fixture.detectChanges();
  expect(field.value).toBe(text);
  field.dispatchEvent(new Event('change'));
  expect([fixture.componentInstance.qty, field.value]).toEqual([left, String(left)]);
  expect([emptied.mock.calls.length, told.mock.calls.length]).toEqual([Number(isEmptied), Number(isTold)]);
});

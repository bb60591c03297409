import { TestBed } from '@angular/core/testing';
import { FieldComponent } from './field.component';
import { FormErrors } from './form-errors';

it.each([
  ['text', ' 12,5 a', ' 12,5 a', ' 12,5 a'],
  ['number', '1,250 a', '1.250', '1.250'],
  ['number', '€1.100,50', '1100.50', '1100.50'],
  // a separator typed by mistake, and perhaps deleted again
  ['number', '5.505.', '5.505.', '5.505.'],
  ['amount', '€1.100,50', '1.100,50', '1100.5'],
  ['number', '２０．５', '20.5', '20.5'],
  ['code', 'de 12\t3', 'de123', 'de123'],
] as const)('%s: of "%s" the field keeps "%s" and emits "%s", and its error disappears', (kind, typed, text, value) => {
  TestBed.configureTestingModule({ providers: [FormErrors] });
  const errors = TestBed.inject(FormErrors).set('field', 'Wrong.').set('other', 'Wrong, too.');
  const fixture = TestBed.createComponent(FieldComponent);
  const values: string[] = [];
  fixture.componentInstance.valueChange.subscribe((text) => values.push(text));
  fixture.componentRef.setInput('name', 'field');
  fixture.componentRef.setInput('kind', kind);
  fixture.detectChanges();
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  expect(fixture.nativeElement.textContent).toContain('Wrong.');
  input.value = typed;
  input.dispatchEvent(new Event('input'));
  fixture.componentRef.setInput('value', values[0]);
  fixture.detectChanges();
  expect([input.value, values]).toEqual([text, [value]]);
  input.dispatchEvent(new Event('blur'));
  expect(input.value).toBe(value);
  expect([...errors.keys()]).toEqual(['other']);
});

it('leaves the text alone while the keyboard composes a word, and cleans it afterwards', () => {
  TestBed.configureTestingModule({ providers: [FormErrors] });
  const errors = TestBed.inject(FormErrors);
  const fixture = TestBed.createComponent(FieldComponent);
  const { componentInstance: field, componentRef } = fixture;
  field.valueChange.subscribe((text) => componentRef.setInput('value', text));
  componentRef.setInput('name', 'coupon');
  componentRef.setInput('kind', 'code');
  fixture.detectChanges();
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  input.value = 'we l';
  input.dispatchEvent(new InputEvent('input', { isComposing: true }));
  fixture.detectChanges();
  expect([input.value, field.value]).toEqual(['we l', 'wel']);
  // the enter key sends the code before the word ends
  errors.set('coupon', 'Wrong code');
  input.dispatchEvent(new CompositionEvent('compositionend'));
  expect([input.value, field.value, field.error]).toEqual(['wel', 'wel', 'Wrong code']);
});

it('lets the customer correct a text that was already too long, but not type a new one of that length', () => {
  const fixture = TestBed.createComponent(FieldComponent);
  for (const [name, value] of Object.entries({ name: 'street', value: 'Hauptstr. 25', maxlength: 5 })) {
    fixture.componentRef.setInput(name, value);
  }
  fixture.detectChanges();
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  input.dispatchEvent(new Event('focus'));
  expect(input.maxLength).toBe(12);
  input.value = '';
  input.dispatchEvent(new InputEvent('input'));
  expect(input.maxLength).toBe(5);
});

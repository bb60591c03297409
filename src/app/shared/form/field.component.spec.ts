import { TestBed } from '@angular/core/testing';
import { FieldComponent } from './field.component';
import { FormErrors } from './form-errors';

it.each([
  ['text', ' 12,5 a', ' 12,5 a'],
  ['number', '12,5 a', '12.5'],
  ['code', 'de 12\t3', 'de123'],
] as const)('%s: of "%s" it keeps "%s", and the mistake goes', (kind, typed, kept) => {
  TestBed.configureTestingModule({ providers: [FormErrors] });
  const mistakes = TestBed.inject(FormErrors).set('field', 'Wrong.').set('other', 'Wrong, too.');
  const fixture = TestBed.createComponent(FieldComponent);
  const heard: string[] = [];
  fixture.componentInstance.valueChange.subscribe((text) => heard.push(text));
  fixture.componentRef.setInput('name', 'field');
  fixture.componentRef.setInput('kind', kind);
  fixture.detectChanges();
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  expect(fixture.nativeElement.textContent).toContain('Wrong.');
  input.value = typed;
  input.dispatchEvent(new Event('input'));
  expect([input.value, heard]).toEqual([kept, [kept]]);
  expect([...mistakes.keys()]).toEqual(['other']);
});

import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { InputValidator } from './input-validator';

@Component({
  imports: [FormsModule, IonInput],
  template: '<ion-input [(ngModel)]="text" (ionInput)="filter($event)" />',
})
class FieldPage extends InputValidator {
  text = '';
  filter!: (event: Event) => void;
}

it.each([
  ['validLength', 4, 'abcdef', 'abcd'],
  ['validInt', 4, '1.5', '1'],
  ['validInt', 4, '12a', '12'],
  ['validInt', 4, '123456', '1234'],
  ['validDouble', 10, '1.5x', '1.5'],
  ['validDouble', 10, '-', '-'],
  ['validDouble', 10, '12,50', '12.50'],
  ['validDouble', 10, '1.234,50', '1234.50'],
  ['validDouble', 10, '1,234.50', '1234.50'],
] as const)(
  '%s with length %i changes "%s" to "%s", in the field and in the form',
  async (name, max, typed, result) => {
    const fixture = TestBed.createComponent(FieldPage);
    const page = fixture.componentInstance;
    page.filter = (event) => page[name](event, max);
    fixture.detectChanges();
    await fixture.whenStable();
    const field: HTMLIonInputElement = fixture.nativeElement.querySelector('ion-input');
    field.value = typed;
    field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: typed } }));
    expect([field.value, page.text]).toEqual([result, result]);
  },
);

import { Component, ElementRef, EventEmitter, inject, Input, Output } from '@angular/core';
import { AppSharedModule } from '../app-shared';
import { EmailDomainSuggestions } from './email-domain-suggestions';
import { FieldComponent } from './field.component';

/** A field for an e-mail address, with suggestions to complete it: <zv-email-field [(email)]="email" />. */
@Component({
  selector: 'zv-email-field',
  imports: [AppSharedModule, FieldComponent],
  templateUrl: './email-field.component.html',
  styleUrl: './email-field.component.css',
  host: { '(focusout)': 'onFocusOut($event)' },
})
export class EmailFieldComponent {
  @Input() email = '';
  @Output() emailChange = new EventEmitter<string>();
  @Input() autocomplete = 'email';
  @Input() placeholder = 'Email';
  @Input() label?: string;

  /** Suggested addresses. */
  emails: string[] = [];
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  onInput(text: string): void {
    this.emailChange.emit(text);
    this.emails = EmailDomainSuggestions.for(text);
  }

  /** Emits the suggested address, closes the suggestions and focuses the field. */
  selectEmail(address: string, field: FieldComponent): void {
    this.emailChange.emit(address);
    this.emails = [];
    field.focus();
  }

  /** Closes the suggestions when another field gets the focus. */
  onFocusOut({ relatedTarget: next }: FocusEvent): void {
    if (next && !this.host.contains(next as Node)) this.emails = [];
  }
}

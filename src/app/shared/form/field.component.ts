import { Component, ElementRef, inject, Input } from '@angular/core';
import { AppSharedModule } from '../app-shared';

/** The frame of a text field. The input inside it is the page's own; a password gets a button that shows it. */
@Component({
  selector: 'zv-field',
  imports: [AppSharedModule],
  templateUrl: './field.component.html',
  styleUrl: './field.component.css',
})
export class FieldComponent {
  /** Stands above the field. */
  @Input() label?: string;
  @Input() required = false;
  @Input() icon?: string;
  @Input() password = false;
  /** Stands under the field. */
  @Input() mistake?: string;

  isShown = false;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  toggle(): void {
    this.isShown = !this.isShown;
    this.host.querySelector('input')!.type = this.isShown ? 'text' : 'password';
  }
}

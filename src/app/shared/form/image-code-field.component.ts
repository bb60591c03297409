import { Component, inject, Input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { AppSharedModule } from '../app-shared';
import { FieldComponent } from './field.component';
import { ImageCode } from './image-code';

/** The row for the image code that the page provides: a field, the picture, and a button for another picture. */
@Component({
  selector: 'zv-image-code-field',
  imports: [AppSharedModule, FieldComponent, FormsModule],
  template: `
    <zv-field icon="shield-outline" [mistake]="mistake">
      <input
        type="text"
        autocomplete="off"
        autocapitalize="none"
        spellcheck="false"
        enterkeyhint="go"
        maxlength="10"
        [id]="fieldId"
        [placeholder]="'Verification Code' | zvtranslate"
        [(ngModel)]="code.verifynumber"
      />
    </zv-field>
    <button
      type="button"
      class="picture"
      [attr.aria-label]="'Another picture' | zvtranslate"
      (click)="code.changeValidateCode()"
    >
      @if (code.validateCodeUrl) {
        <img alt="" [src]="code.validateCodeUrl" />
      }
      <zv-icon class="s" name="refresh-outline" />
    </button>
  `,
  styleUrl: './image-code-field.component.css',
})
export class ImageCodeFieldComponent {
  @Input() fieldId = 'verifynumber';
  /** Stands under the field. */
  @Input() mistake?: string;

  readonly code = inject(ImageCode);
}

import { Component, inject } from '@angular/core';
import { AppSharedModule } from '../app-shared';
import { FieldComponent } from './field.component';
import { ImageCode } from './image-code';

/** The field for the `ImageCode` of the page, with the picture and a button for another picture. */
@Component({
  selector: 'zv-image-code-field',
  imports: [AppSharedModule, FieldComponent],
  template: `
    <zv-field
      name="verifynumber"
      icon="shield-outline"
      placeholder="Verification Code"
      autocapitalize="none"
      enterKey="go"
      maxlength="10"
      [(value)]="code.verifynumber"
    />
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
  readonly code = inject(ImageCode);
}

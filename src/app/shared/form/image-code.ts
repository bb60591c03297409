import { inject, Injectable } from '@angular/core';
import { CustomerRest } from '../../core/rest/customer-rest';
import { LatestRequest } from '../request-guards';

/**
 * The picture with characters that the customer has to copy (a CAPTCHA), and the typed text. The server accepts only the last
 * picture, so the page provides one instance for all its forms.
 */
@Injectable()
export class ImageCode {
  verifynumber = '';
  /** A data URL. */
  validateCodeUrl?: string;

  private readonly customerRest = inject(CustomerRest);
  private readonly latest = new LatestRequest();

  constructor() {
    this.changeValidateCode();
  }

  changeValidateCode(): void {
    this.latest.switchTo(this.customerRest.valideCode()).subscribe({
      next: (picture) => (this.validateCodeUrl = `data:image/jpeg;base64,${picture}`),
      error: () => undefined,
    });
  }
}

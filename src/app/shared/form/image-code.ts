import { inject, Injectable } from '@angular/core';
import { CustomerRest } from '../../core/rest/customer-rest';
import { LatestRequest } from '../request-guards';

/**
 * A CAPTCHA and the typed text. The server accepts only the last picture, so the page provides one instance for all its
 * forms.
 */
@Injectable()
export class ImageCode {
  /** The typed text. */
  verifynumber = '';
  /** The picture as a data URL. */
  validateCodeUrl?: string;

  private readonly customerRest = inject(CustomerRest);
  private readonly latestRequest = new LatestRequest();

  constructor() {
    this.changeValidateCode();
  }

  /** Loads another picture. If that fails, the old one stays. */
  changeValidateCode(): void {
    this.latestRequest.switchTo(this.customerRest.valideCode()).subscribe({
      next: (picture) => (this.validateCodeUrl = `data:image/jpeg;base64,${picture}`),
      error: () => undefined,
    });
  }
}

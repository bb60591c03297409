import { inject, Injectable } from '@angular/core';
import { CustomerRest } from '../../core/rest/customer-rest';
import { LatestRequest } from '../request-guards';

/**
 * The picture with characters that the customer has to copy, and what was typed. The shop remembers one picture only, so
 * all forms of a page share it: the page provides it.
 */
@Injectable()
export class ImageCode {
  verifynumber = '';
  /** The picture as a data address. */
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

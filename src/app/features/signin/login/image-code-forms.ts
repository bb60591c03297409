import { inject, Injectable } from '@angular/core';
import { rejectEmpty } from '../../../core/http/http-error';
import { CustomerRest } from '../../../core/rest/customer-rest';

/** `state` of a response that refuses a form until it contains an image code. */
export const IMAGE_CODE_NEEDED = -3;

/** Which forms need an image code: those with too many failed attempts. */
@Injectable()
export class ImageCodeForms {
  /** For the sign-in form. */
  needCode = false;
  /** For the registration form. */
  regNeedCode = false;

  constructor() {
    inject(CustomerRest)
      .needCode()
      .pipe(rejectEmpty())
      .subscribe({
        next: (flags) => ([this.needCode, this.regNeedCode] = flags.split(':').map((flag) => flag === '1')),
        error: () => undefined,
      });
  }
}

import { inject, Injectable } from '@angular/core';
import { rejectEmpty } from '../../../core/http/http-error';
import { CustomerRest } from '../../../core/rest/customer-rest';

/** State of a refusal after which the image code is asked. */
export const IMAGE_CODE_NEEDED = -3;

/** Which forms of a page ask for the image code: those with too many failures. The page provides it. */
@Injectable()
export class ImageCodeForms {
  /** When signing in. */
  needCode = false;
  /** When registering. */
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

import { inject, Injectable } from '@angular/core';
import { filled } from '../../../core/http/http-error';
import { CustomerRest } from '../../../core/rest/customer-rest';

/** State of a refusal after which the image code is asked. */
export const CODE_NEEDED = -3;

/** Which forms of a page ask for the image code: those with too many failures. The page provides it. */
@Injectable()
export class NeededCodes {
  /** When signing in. */
  needCode = false;
  /** When registering. */
  regNeedCode = false;

  constructor() {
    inject(CustomerRest)
      .needCode()
      .pipe(filled())
      .subscribe({
        next: (flags) => ([this.needCode, this.regNeedCode] = flags.split(':').map((flag) => flag === '1')),
        error: () => undefined,
      });
  }
}

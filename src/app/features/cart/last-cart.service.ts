import { Injectable } from '@angular/core';
import { CartInfoResult, CartProductResult } from '../../core/records/cart';

export interface CartResponses {
  info: CartInfoResult;
  page: CartProductResult;
}

/** The cart as it was last loaded without filters. A new cart page shows it until its own data is loaded. */
@Injectable({ providedIn: 'root' })
export class LastCart {
  private responses?: CartResponses;
  private sessionKey?: string;

  save(responses: CartResponses, sessionKey: string): void {
    this.responses = responses;
    this.sessionKey = sessionKey;
  }

  find(sessionKey: string): CartResponses | undefined {
    return this.sessionKey === sessionKey ? this.responses : undefined;
  }

  clear(): void {
    this.responses = undefined;
  }
}

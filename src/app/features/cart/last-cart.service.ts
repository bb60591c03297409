import { Injectable } from '@angular/core';
import { CartInfoResult, CartProductResult } from '../../core/records/cart';

/** What the shop says of the cart at one moment. */
export interface CartResponses {
  info: CartInfoResult;
  page: CartProductResult;
}

/** The whole cart that a page showed last: the next page begins with it. */
@Injectable({ providedIn: 'root' })
export class LastCart {
  private answers?: CartResponses;
  private asker?: string;

  save(answers: CartResponses, asker: string): void {
    this.answers = answers;
    this.asker = asker;
  }

  /** Nothing for somebody else. */
  find(asker: string): CartResponses | undefined {
    return this.asker === asker ? this.answers : undefined;
  }

  clear(): void {
    this.answers = undefined;
  }
}

import { Injectable } from '@angular/core';
import { CartInfoResult, CartProductResult } from '../../core/records/cart';

/** What the shop says of the cart at one moment. */
export interface Answers {
  info: CartInfoResult;
  page: CartProductResult;
}

/** The whole cart that a page showed last: the next page begins with it. */
@Injectable({ providedIn: 'root' })
export class LastCart {
  private answers?: Answers;
  private asker?: string;

  keep(answers: Answers, asker: string): void {
    this.answers = answers;
    this.asker = asker;
  }

  /** Nothing for somebody else. */
  for(asker: string): Answers | undefined {
    return this.asker === asker ? this.answers : undefined;
  }

  forget(): void {
    this.answers = undefined;
  }
}

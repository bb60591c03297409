import { ApplicationRef, ComponentRef, createComponent, inject, Injectable } from '@angular/core';
import { announce } from '../../core/announce';
import { formatMoney } from '../../core/money/format-money';
import { ToastHelper } from '../../core/toast-helper';
import { AddCartPopComponent } from './add-cart-pop.component';

const MIN_INTERVAL_MS = 300;

@Injectable({ providedIn: 'root' })
export class AddCartPopService {
  private readonly app = inject(ApplicationRef);
  private readonly toasts = inject(ToastHelper);
  private bubble?: ComponentRef<AddCartPopComponent>;
  private lastShown = -Infinity;

  /**
   * Shows and announces a bubble with the totals of the cart, in place of the previous one. Does nothing within
   * `MIN_INTERVAL_MS` after the last bubble.
   * @param itemCount number of cart lines
   * @param unitCount number of packages in all lines
   * @param totalUsd shown in the customer's currency
   */
  showSuccess(itemCount: number, unitCount: number, totalUsd: number): void {
    // not `Date.now()`, since the clock may be set back
    const now = performance.now();
    if (now - this.lastShown < MIN_INTERVAL_MS) return;
    this.lastShown = now;
    this.bubble?.location.nativeElement.remove();
    this.bubble?.destroy();
    this.bubble = createComponent(AddCartPopComponent, { environmentInjector: this.app.injector });
    const title = 'Add to cart successfully'.zvtranslate();
    const qtyText = '{0} items / {1} units total:'.zvtranslate(String(itemCount), String(unitCount));
    const priceText = formatMoney(totalUsd, /* withoutSign */ false, /* convert */ true);
    Object.entries({ title, qtyText, priceText }).forEach(([name, text]) => this.bubble!.setInput(name, text));
    announce(`${title}. ${qtyText} ${priceText}`);
    this.app.attachView(this.bubble.hostView);
    document.body.append(this.bubble.location.nativeElement);
  }

  showError(message: string): void {
    void this.toasts.showBottom(message);
  }
}

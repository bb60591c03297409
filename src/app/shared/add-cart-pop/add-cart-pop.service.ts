import { ApplicationRef, ComponentRef, createComponent, inject, Injectable } from '@angular/core';
import { announce } from '../../core/announce';
import { formatMoney } from '../../core/money/format-money';
import { ToastHelper } from '../../core/toast-helper';
import { AddCartPopComponent } from './add-cart-pop.component';

/** Two adds within this time show one bubble. */
const MIN_INTERVAL_MS = 300;

/** Confirms an add with a bubble under the cart icon; there is only ever one. */
@Injectable({ providedIn: 'root' })
export class AddCartPopService {
  private readonly app = inject(ApplicationRef);
  private readonly toasts = inject(ToastHelper);
  private bubble?: ComponentRef<AddCartPopComponent>;
  private lastShown = -Infinity;

  /** The total is in US dollars. */
  showSuccess(items: number, units: number, total: number): void {
    // not the clock, which may be set back
    const now = performance.now();
    if (now - this.lastShown < MIN_INTERVAL_MS) return;
    this.lastShown = now;
    this.bubble?.location.nativeElement.remove();
    this.bubble?.destroy();
    this.bubble = createComponent(AddCartPopComponent, { environmentInjector: this.app.injector });
    const title = 'Add to cart successfully'.zvtranslate();
    const qtyText = '{0} items / {1} units total:'.zvtranslate(String(items), String(units));
    const priceText = formatMoney(total, false, true);
    Object.entries({ title, qtyText, priceText }).forEach(([name, text]) => this.bubble!.setInput(name, text));
    announce(`${title}. ${qtyText} ${priceText}`);
    this.app.attachView(this.bubble.hostView);
    document.body.append(this.bubble.location.nativeElement);
  }

  showError(message: string): void {
    void this.toasts.showBottom(message);
  }
}

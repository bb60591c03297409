import { ApplicationRef, ComponentRef, createComponent, inject, Injectable } from '@angular/core';
import { moneyText } from '../../core/money/money-text';
import { say } from '../../core/say';
import { ToastHelper } from '../../core/toast-helper';
import { AddCartPopComponent } from './add-cart-pop.component';

/** Two adds within this time show one bubble. */
const PAUSE = 300;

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
    if (now - this.lastShown < PAUSE) return;
    this.lastShown = now;
    this.bubble?.location.nativeElement.remove();
    this.bubble?.destroy();
    this.bubble = createComponent(AddCartPopComponent, { environmentInjector: this.app.injector });
    const title = 'Add to cart successfully'.zvtranslate();
    const qtyText = '{0} items / {1} units total:'.zvtranslate(String(items), String(units));
    const priceText = moneyText(total, false, true);
    Object.entries({ title, qtyText, priceText }).forEach(([name, text]) => this.bubble!.setInput(name, text));
    say(`${title}. ${qtyText} ${priceText}`);
    this.app.attachView(this.bubble.hostView);
    document.body.append(this.bubble.location.nativeElement);
  }

  showError(message: string): void {
    void this.toasts.showBottom(message);
  }
}

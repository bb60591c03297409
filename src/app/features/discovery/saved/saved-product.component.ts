import { ChangeDetectionStrategy, Component } from '@angular/core';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { IconComponent } from '../../../shared/icon/icon.component';
import { KeepHtmlPipe } from '../../../shared/pipes/html.pipes';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';
import { PriceComponent } from '../../../shared/price/price.component';
import { ProductView } from '../../catalogue/shared/product-view';
import { HeartComponent } from '../../wish-lists/shared/heart.component';

/** Small product card, for the row below a saved project or video. */
@Component({
  selector: 'app-saved-product',
  imports: [HeartComponent, IconComponent, KeepHtmlPipe, LazyImageDirective, PriceComponent, ZvTranslatePipe],
  template: `
    <span class="zv-pic">
      <img [data-original]="product.base.image" alt="" />
      @if (facts.discount) {
        <span class="zv-flag">{{ facts.discount }}</span>
      }
    </span>
    <button type="button" class="name" (click)="openTapped.emit(product)">
      @if (facts.mark; as mark) {
        <span [class]="'zv-mark ' + mark.look">{{ mark.text }}</span>
      }
      <span [innerHTML]="product.base.name | keepHtml"></span>
    </button>
    <div>
      @for (label of facts.labels; track label) {
        <span class="label">{{ label }}</span>
      }
      <zv-price [amount]="facts.amount" [maxAmount]="facts.maxAmount" [oldAmount]="facts.oldAmount" />
    </div>
    <p>
      <button [zvHeart]="product"></button>
      <button
        type="button"
        class="zv-tap"
        [attr.aria-disabled]="isAdding || null"
        [attr.aria-label]="'Add To Cart' | zvtranslate"
        (click)="addTapped.emit(product)"
      >
        <span class="zv-add"><zv-icon name="cart-add" /></span>
      </button>
    </p>
  `,
  styles: `
    :host {
      display: grid;
      grid-template: auto auto 1fr auto / minmax(0, 1fr);
      gap: 2px;
      border: 1px solid var(--zv-line);
    }
    .name,
    div {
      margin: 2px var(--zv-2) 0;
    }
    .name {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
      font: var(--zv-small);
      text-align: left;
    }
    .name::after {
      content: '';
      position: absolute;
      inset: 0;
    }
    .label {
      display: block;
      font: var(--zv-tiny);
      color: var(--zv-discount);
    }
    p {
      display: flex;
      justify-content: space-between;
      padding: 0 2px;
      color: var(--zv-ink-3);
    }
    p button {
      z-index: 1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'zv-card' },
})
export class SavedProductComponent extends ProductView {}

import { Component, EventEmitter, Input, Output } from '@angular/core';
import { AppSharedModule } from '../../../shared/app-shared';
import { MoneyLinesComponent } from '../../../shared/money-lines/money-lines.component';
import { ParcelCosts } from './bill';

/** Shows the costs and the shipping method of a parcel, with a button to choose another method. */
@Component({
  selector: 'app-parcel-costs',
  imports: [AppSharedModule, MoneyLinesComponent],
  template: `
    <app-money-lines [lines]="parcel.linesAboveMethod" />
    @if (isSuitable) {
      <p>
        @if (isFree) {
          <b>{{ 'Free Shipping' | zvtranslate }}</b>
        } @else {
          <span>
            <i>*</i> {{ 'Via' | zvtranslate }} <b>{{ parcel.method.name }}</b>
          </span>
        }
        @if (canChoose) {
          <button type="button" class="zv-link zv-reach" (click)="methodTapped.emit()">
            {{ 'Calculate Shipping' | zvtranslate }}<zv-icon class="s" name="truck" />
          </button>
        }
      </p>
    } @else {
      <p class="zv-tip money" [class.loud]="isWarningBold" role="alert">
        <zv-icon name="alert-circle" />
        <span>
          {{ 'The previous shipping method is not suitable.' | zvtranslate }}
          <button type="button" class="zv-link zv-reach" (click)="methodTapped.emit()">
            {{ 'Please choose again.' | zvtranslate }}
          </button>
        </span>
      </p>
    }
    <app-money-lines [lines]="parcel.linesBelowMethod" />
  `,
  styles: `
    :host {
      display: block;
      font: var(--zv-small);
      color: var(--zv-ink-2);
    }
    p:not(.zv-tip) {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      justify-content: space-between;
      gap: 0 var(--zv-3);
      padding: 3px 0;
    }
    p b {
      font-weight: 500;
      color: var(--zv-ink);
    }
    i {
      font-style: normal;
      color: var(--zv-danger);
    }
    p:not(.zv-tip) button {
      margin-left: auto;
    }
    zv-icon.s {
      display: inline-block;
      margin-left: var(--zv-1);
      vertical-align: -4px;
    }
    .zv-tip {
      margin: var(--zv-2) 0;
    }
    .loud {
      font-weight: 700;
    }
  `,
})
export class ParcelCostsComponent {
  @Input({ required: true }) parcel!: ParcelCosts;
  @Input() isFree = false;
  @Input() canChoose = true;
  /** Whether the goods can be shipped with the current method. */
  @Input() isSuitable = true;
  @Input() isWarningBold = false;
  @Output() readonly methodTapped = new EventEmitter<void>();
}

import { Component, Input } from '@angular/core';
import { DeliveryTimeOption } from '../../../../core/records/product-detail';
import { AppSharedModule } from '../../../../shared/app-shared';

/** Sheet to choose a shipping time. Resolves to the index of the chosen option. */
@Component({
  selector: 'app-delivery-sheet',
  imports: [AppSharedModule],
  template: `
    <div class="ion-content-scroll-host">
      <h2>{{ 'Shipping Time' | zvtranslate }}</h2>
      @for (option of options; track $index) {
        <button type="button" class="zv-go" [class.on]="$index === chosenIndex" (click)="modal.dismiss($index)">
          <span>
            {{ option.receiveDays }} {{ 'Working Days' | zvtranslate: option.receiveDays }}
            @if (option.freeDuty) {
              <small class="zv-off">{{ 'Free Duty' | zvtranslate }}</small>
            }
          </span>
          @if ($index === chosenIndex) {
            <zv-icon name="checkmark" />
          }
        </button>
      }
    </div>
  `,
  styles: `
    h2 {
      padding: var(--zv-2) var(--zv-4) var(--zv-3);
      font: var(--zv-title);
    }
    .zv-go {
      min-height: var(--zv-button);
    }
    .ion-content-scroll-host {
      padding-bottom: var(--zv-safe-area-bottom);
    }
  `,
})
export class DeliverySheetComponent {
  @Input({ required: true }) options!: DeliveryTimeOption[];
  @Input({ required: true }) chosenIndex!: number;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;
}

import { Component, inject } from '@angular/core';
import { AppSharedModule } from '../../../shared/app-shared';
import { MethodDialogs } from './method-dialogs.service';

/** Badge of a shipping method for which the shop pays customs duty. A tap explains it. */
@Component({
  selector: 'app-free-duty',
  imports: [AppSharedModule],
  template: `
    <button type="button" (click)="dialogs.clickShowFreeDuty()">
      {{ 'Free Duty' | zvtranslate }}<zv-icon name="help-circle-outline" />
    </button>
  `,
  styles: `
    :host {
      display: inline-block;
    }
    button {
      position: relative;
      display: inline-flex;
      align-items: center;
      gap: 2px;
      padding: 2px 6px;
      border-radius: var(--zv-round-s);
      font: var(--zv-tiny);
      background: var(--zv-green-wash);
      color: var(--zv-success);
    }
    button::after {
      content: '';
      position: absolute;
      inset: -12px -8px;
    }
    zv-icon {
      width: 14px;
      height: 14px;
    }
  `,
})
export class FreeDutyComponent {
  readonly dialogs = inject(MethodDialogs);
}

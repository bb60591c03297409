import { Component, ElementRef, EventEmitter, inject, Output } from '@angular/core';
import { IconComponent } from '../icon/icon.component';
import { ZvTranslatePipe } from '../pipes/text.pipes';

/**
 * Error state with a button to reload. If visible, also emits `retry` when the phone is online again. Its content can offer
 * other actions.
 */
@Component({
  selector: 'zv-load-error',
  imports: [IconComponent, ZvTranslatePipe],
  template: `
    <zv-icon name="cloud-offline-outline" />
    <p>{{ 'Loading failed.Please try again.' | zvtranslate }}</p>
    <button type="button" class="zv-btn" (click)="retry.emit()">{{ 'Reload' | zvtranslate }}</button>
    <ng-content />
  `,
  host: { class: 'zv-part zv-state', role: 'alert', '(window:online)': 'retryIfVisible()' },
})
export class LoadErrorComponent {
  @Output() readonly retry = new EventEmitter<void>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  retryIfVisible(): void {
    if (!this.element.closest('.ion-page-hidden')) this.retry.emit();
  }
}

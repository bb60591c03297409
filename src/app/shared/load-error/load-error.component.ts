import { Component, ElementRef, EventEmitter, inject, Output } from '@angular/core';
import { IconComponent } from '../icon/icon.component';
import { ZvTranslatePipe } from '../pipes/text.pipes';

/**
 * Stands where something could not be loaded, with the way to try again: <zv-load-error (retry)="load()" />. In sight it does so
 * itself when the phone has a network again. Other ways on are its content.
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

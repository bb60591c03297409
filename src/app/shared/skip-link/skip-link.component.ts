import { Component, ElementRef, inject, Input } from '@angular/core';

/** Leads whoever goes by keys past all that lies before a button of the same page. Only they see it. */
@Component({
  selector: 'zv-skip-link',
  template: `<button type="button" role="link" (click)="focusTarget()"><ng-content /> &gt;</button>`,
  styleUrl: './skip-link.component.css',
})
export class SkipLinkComponent {
  /** Selector of that button. */
  @Input({ required: true }) targetSelector!: string;

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  focusTarget(): void {
    this.host.closest('.ion-page')?.querySelector<HTMLElement>(this.targetSelector)?.focus();
  }
}

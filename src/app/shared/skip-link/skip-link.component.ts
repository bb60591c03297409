import { Component, ElementRef, inject, Input } from '@angular/core';

/** Link that moves the focus past other content to an element of the same page. Only visible while it has the focus. */
@Component({
  selector: 'zv-skip-link',
  template: `<button type="button" role="link" (click)="focusTarget()"><ng-content /> &gt;</button>`,
  styleUrl: './skip-link.component.css',
})
export class SkipLinkComponent {
  @Input({ required: true }) targetSelector!: string;

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  focusTarget(): void {
    this.host.closest('.ion-page')?.querySelector<HTMLElement>(this.targetSelector)?.focus();
  }
}

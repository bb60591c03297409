import { Component, ElementRef, inject, Input } from '@angular/core';

/** Leads whoever goes by keys past all that lies before a button of the same page. Only they see it. */
@Component({
  selector: 'zv-past',
  template: `<button type="button" role="link" (click)="go()"><ng-content /> &gt;</button>`,
  styleUrl: './past.component.css',
})
export class PastComponent {
  /** Selector of that button. */
  @Input({ required: true }) to!: string;

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  go(): void {
    this.host.closest('.ion-page')?.querySelector<HTMLElement>(this.to)?.focus();
  }
}

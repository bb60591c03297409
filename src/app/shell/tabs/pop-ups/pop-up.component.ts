import {
  AfterViewInit,
  Component,
  ElementRef,
  EventEmitter,
  HostListener,
  Input,
  Output,
  ViewChild,
  ViewEncapsulation,
} from '@angular/core';
import { AppSharedModule } from '../../../shared/app-shared';

/**
 * Frame of all pop-ups above the tabs. It has a close button if `closed` has a listener. A projected picture is placed at the
 * top of the card, buttons at its foot, which stays visible while the rest scrolls.
 */
@Component({
  selector: 'app-pop-up',
  imports: [AppSharedModule],
  template: `
    <section #card role="dialog" aria-modal="true" tabindex="-1" [attr.aria-label]="heading ?? label | zvtranslate">
      <!-- focusable, so that the arrow keys can scroll it -->
      <div class="pop-up-body" tabindex="0">
        <ng-content select="img" />
        @if (heading) {
          <h2 class="zv-wrap">{{ heading | zvtranslate }}</h2>
        }
        @if (note) {
          <p class="zv-wrap">{{ note | zvtranslate }}</p>
        }
        <ng-content />
      </div>
      <footer><ng-content select="button" /></footer>
    </section>
    @if (closed.observed) {
      <button type="button" class="zv-tap" [attr.aria-label]="'Close' | zvtranslate" (click)="closed.emit()">
        <zv-icon name="close-circle-outline" />
      </button>
    }
  `,
  styleUrl: './pop-up.component.css',
  // the styles also apply to the projected elements
  encapsulation: ViewEncapsulation.None,
})
export class PopUpComponent implements AfterViewInit {
  @Input() heading?: string;
  @Input() note?: string;
  /** Accessible name of a pop-up that has a picture instead of a heading. */
  @Input() label?: string;
  @Output() closed = new EventEmitter<void>();
  @Output() clickedOutside = new EventEmitter<void>();

  @ViewChild('card') private readonly card!: ElementRef<HTMLElement>;

  ngAfterViewInit(): void {
    this.card.nativeElement.focus();
  }

  @HostListener('keydown.escape')
  onEscape(): void {
    this.closed.emit();
  }

  @HostListener('click', ['$event'])
  onClick({ target, currentTarget }: Event): void {
    if (target === currentTarget) this.clickedOutside.emit();
  }
}

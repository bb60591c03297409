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
 * The frame of every pop-up above the tabs: the dimmed screen, a card and a control that closes it, for whoever listens.
 * A picture goes to the card's head and buttons to its foot, which stays in sight while the rest scrolls.
 */
@Component({
  selector: 'app-pop-up',
  imports: [AppSharedModule],
  template: `
    <section #card role="dialog" aria-modal="true" tabindex="-1" [attr.aria-label]="heading ?? label | zvtranslate">
      <!-- a keyboard scrolls from here -->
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
  // it lays out what the pop-ups put into it
  encapsulation: ViewEncapsulation.None,
})
export class PopUpComponent implements AfterViewInit {
  @Input() heading?: string;
  @Input() note?: string;
  /** Names the pop-up where a picture stands for the heading. */
  @Input() label?: string;
  @Output() closed = new EventEmitter<void>();
  /** A tap beside the card. */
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

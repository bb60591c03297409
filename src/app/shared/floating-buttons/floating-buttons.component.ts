import { AsyncPipe } from '@angular/common';
import { Component, ElementRef, inject, NgZone, OnDestroy, OnInit } from '@angular/core';
import { Subscription } from 'rxjs';
import { ModalController } from '../../core/overlay-controllers';
import { openHelpCentre } from '../help-centre/open-help-centre';
import { IconComponent } from '../icon/icon.component';
import { ZvTranslatePipe } from '../pipes/text.pipes';
import { FloatingButtonsService } from './floating-buttons.service';
import { keepOffContent } from './keep-off-content';

/** The "back to top" and help buttons of a page. `FloatingButtonsService` decides which of them show. */
@Component({
  selector: 'app-floating-buttons',
  imports: [AsyncPipe, IconComponent, ZvTranslatePipe],
  template: `
    <button
      type="button"
      class="help"
      [class.shown]="buttons.showHelp$ | async"
      [attr.aria-label]="'help' | zvtranslate"
      (click)="openHelp()"
    >
      <zv-icon name="help-circle-outline" />
    </button>
    <button
      type="button"
      class="back-top"
      [class.shown]="buttons.backTopShow$ | async"
      [attr.aria-label]="'back to top' | zvtranslate"
      (click)="buttons.executeBackToTop()"
    >
      <zv-icon name="arrow-up-outline" />
    </button>
  `,
  styleUrl: './floating-buttons.component.css',
})
export class FloatingButtonsComponent implements OnDestroy, OnInit {
  readonly buttons = inject(FloatingButtonsService);
  private readonly modalCtrl = inject(ModalController);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private keepingOffContent?: Subscription;

  ngOnInit(): void {
    // no change detection for scroll events
    this.keepingOffContent = this.zone.runOutsideAngular(() => keepOffContent(this.host, this.buttons.scrolled$));
  }

  ngOnDestroy(): void {
    this.keepingOffContent?.unsubscribe();
  }

  openHelp(): void {
    void openHelpCentre(this.modalCtrl);
  }
}

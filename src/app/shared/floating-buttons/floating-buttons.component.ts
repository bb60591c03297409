import { AsyncPipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { openHelpCentre } from '../help-article/open-help-centre';
import { IconComponent } from '../icon/icon.component';
import { ZvTranslatePipe } from '../pipes/text.pipes';
import { FloatingButtonsService } from './floating-buttons.service';

/** Back to top and help, at the right edge of a page. All copies follow the one service. */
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
export class FloatingButtonsComponent {
  readonly buttons = inject(FloatingButtonsService);
  private readonly modalCtrl = inject(ModalController);

  openHelp(): void {
    void openHelpCentre(this.modalCtrl);
  }
}

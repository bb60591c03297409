import { Component, EventEmitter, Input, Output } from '@angular/core';
import { UpdatePrompt } from '../../../core/session/update-prompt';
import { openUpdate } from '../../../core/util/open-update';
import { AppSharedModule } from '../../../shared/app-shared';
import { PopUpComponent } from './pop-up.component';

/** Pop-up about a new version of the app, which may be required. */
@Component({
  selector: 'app-update',
  imports: [AppSharedModule, PopUpComponent],
  template: `
    <app-pop-up [heading]="update.forcedUpdate ? 'UPDATE REQUIRED' : 'UPDATE RECOMMENDED'">
      <img src="assets/images/take_off.webp" alt="" width="168" height="168" />
      @if (update.forcedUpdate) {
        <p>
          <b>{{ 'Update now for better security and new features!' | zvtranslate }}</b>
        </p>
        <div class="help">
          <p><zv-icon name="alert-circle" class="s" />{{ 'If the button fails:' | zvtranslate }}</p>
          @for (step of steps; track step) {
            <p>{{ step | zvtranslate }}</p>
          }
        </div>
      } @else {
        <p>{{ news | zvtranslate }}</p>
      }
      @if (!update.forcedUpdate) {
        <button type="button" class="zv-btn" (click)="refused.emit()">{{ 'NO THANKS' | zvtranslate }}</button>
      }
      <button type="button" class="zv-btn main" (click)="goToUpdate()">{{ 'UPDATE' | zvtranslate }}</button>
    </app-pop-up>
  `,
  styleUrl: './update.component.css',
})
export class UpdateComponent {
  @Input({ required: true }) update!: UpdatePrompt;
  @Output() refused = new EventEmitter<void>();

  readonly news =
    'A new version is available with some new features added and bugs fixed to make your experience as smooth as possible.';
  readonly steps = ['1. Open App Store', '2. Search "Zorvani Beads"', '3. Tap UPDATE'];

  goToUpdate(): void {
    openUpdate(this.update.updateUrl);
  }
}

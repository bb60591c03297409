import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { AppSharedModule } from '../../shared/app-shared';
import { ZvHeaderComponent } from '../../shared/header/zv-header.component';
import { BackService } from '../../shared/navigation/back.service';
import { ToComeComponent } from '../../shared/to-come/to-come.component';

/** Stands where a page is still to come: says so, and shows the way back. A tab has its name and no way back. */
@Component({
  selector: 'app-later',
  imports: [AppSharedModule, IonContent, ToComeComponent, ZvHeaderComponent],
  template: `
    <zv-header [type]="data.header ?? 'main'" [noback]="!!data.tab">{{
      data.tab ?? 'Zorvani' | zvtranslate
    }}</zv-header>
    <ion-content>
      <app-to-come>
        @if (!data.tab) {
          <button type="button" class="zv-btn" (click)="back.doBack()">{{ 'Back' | zvtranslate }}</button>
        }
      </app-to-come>
    </ion-content>
  `,
})
export class LaterPage {
  readonly back = inject(BackService);
  /** Of a tab: its name, and the header that its page will have. */
  readonly data: { tab?: string; header?: string } = inject(ActivatedRoute).snapshot.data;
}

export const LaterPageModule: Routes = [{ path: '', component: LaterPage }];

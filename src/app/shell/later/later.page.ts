import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { AppSharedModule } from '../../shared/app-shared';
import { ZvHeaderComponent } from '../../shared/header/zv-header.component';
import { BackService } from '../../shared/navigation/back.service';

/** Stands where a page is still to come: says so, and shows the way back. A tab has its name and no way back. */
@Component({
  selector: 'app-later',
  imports: [AppSharedModule, IonContent, ZvHeaderComponent],
  template: `
    <zv-header [type]="data.header ?? 'main'" [noback]="!!data.tab">{{
      data.tab ?? 'Zorvani' | zvtranslate
    }}</zv-header>
    <ion-content>
      <div class="zv-state">
        <zv-icon name="construct-outline" />
        <h3>{{ 'This page is not ready yet.' | zvtranslate }}</h3>
        <p>{{ 'We are working on it.' | zvtranslate }}</p>
        @if (!data.tab) {
          <button type="button" class="zv-btn" (click)="back.doBack()">{{ 'Back' | zvtranslate }}</button>
        }
      </div>
    </ion-content>
  `,
})
export class LaterPage {
  readonly back = inject(BackService);
  /** Of a tab: its name, and the header that its page will have. */
  readonly data: { tab?: string; header?: string } = inject(ActivatedRoute).snapshot.data;
}

export const LaterPageModule: Routes = [{ path: '', component: LaterPage }];

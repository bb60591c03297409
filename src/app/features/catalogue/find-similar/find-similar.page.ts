import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { AppSharedModule } from '../../../shared/app-shared';
import { ZvHeaderComponent } from '../../../shared/header/zv-header.component';

/** Links may lead here. There is no product to find similar ones for, so all it has is the way back. */
@Component({
  selector: 'app-find-similar-page',
  imports: [AppSharedModule, IonContent, ZvHeaderComponent],
  template: `
    <zv-header>{{ 'Find Similar' | zvtranslate }}</zv-header>
    <ion-content />
  `,
})
export class FindSimilarPage {}

export const FindSimilarPageModule: Routes = [{ path: '', component: FindSimilarPage }];

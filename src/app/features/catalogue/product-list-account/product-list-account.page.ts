import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { AppSharedModule } from '../../../shared/app-shared';
import { ZvHeaderComponent } from '../../../shared/header/zv-header.component';

/** Links may lead here. There is no list to show, so all it has is the way back. */
@Component({
  selector: 'app-product-list-account-page',
  imports: [AppSharedModule, IonContent, ZvHeaderComponent],
  template: `
    <zv-header>{{ 'tabtitle.My Account' | zvtranslate }}</zv-header>
    <ion-content />
  `,
})
export class ProductListAccountPage {}

export const ProductListAccountPageModule: Routes = [{ path: '', component: ProductListAccountPage }];

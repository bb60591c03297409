import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { AppSharedModule } from '../../shared/app-shared';
import { PageButtonsDirective } from '../../shared/floating-buttons/page-buttons.directive';
import { ZvHeaderComponent } from '../../shared/header/zv-header.component';
import { ProductActions } from '../catalogue/pieces/product-actions.service';
import { BrandListContentComponent } from './brand-list-content.component';

/** The ranking of the shop's suppliers. */
@Component({
  selector: 'app-brand-list',
  imports: [AppSharedModule, BrandListContentComponent, IonContent, PageButtonsDirective, ZvHeaderComponent],
  template: `
    <zv-header search cart more>{{ 'Suppliers' | zvtranslate }}</zv-header>
    <ion-content appPageButtons><app-brand-list-content (added)="actions.add($event)" /></ion-content>
  `,
})
export class BrandListPage {
  readonly actions = inject(ProductActions);
}

export const BrandListPageModule: Routes = [{ path: '', component: BrandListPage }];

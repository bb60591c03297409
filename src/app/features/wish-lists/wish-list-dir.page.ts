import { Component, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { map, Observable } from 'rxjs';
import { ResponseState } from '../../core/response-state';
import { WishListRest } from '../../core/rest/wish-list-rest';
import { CommonUtils } from '../../core/util/common-utils';
import { CheckFieldComponent } from '../../shared/form/check-field.component';
import { FieldComponent } from '../../shared/form/field.component';
import { FormPage } from '../../shared/form/form-page';
import { ZvHeaderComponent } from '../../shared/header/zv-header.component';
import { ifServerConfirms } from '../../shared/mutation';
import { BackService } from '../../shared/navigation/back.service';
import { PAGE_IMPORTS } from '../../shared/page-imports';
import { SignInPromptComponent } from '../../shared/sign-in-prompt/sign-in-prompt.component';

/** Form to create or change a wish list. */
@Component({
  selector: 'app-wish-list-dir',
  imports: [...PAGE_IMPORTS, CheckFieldComponent, FieldComponent, SignInPromptComponent],
  template: `
    <zv-header [cart]="false" (confirm)="confirm()">
      {{ (id ? 'Edit Wish List' : 'Create a new List') | zvtranslate }}
    </zv-header>
    <ion-content>
      <app-notification [position]="2" />
      @if (clientInfo.isLogin()) {
        <form class="zv-part zv-form" (submit)="confirm()">
          <zv-field name="dirName" placeholder="List Name" maxlength="50" enterKey="done" [(value)]="dirName" />
          <zv-field
            name="description"
            kind="textarea"
            placeholder="Description"
            maxlength="250"
            [(value)]="description"
          />
          <zv-check isSwitch [(checked)]="isPublic">{{ 'Allow others view this list' | zvtranslate }}</zv-check>
        </form>
      } @else {
        <zv-sign-in-prompt />
      }
    </ion-content>
  `,
})
export class WishListDirPage extends FormPage {
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;
  /** 0 for a new list. */
  readonly id = Number(this.query['id']) || 0;
  dirName: string = this.query['dirName'] ?? '';
  description?: string = this.query['description'];
  isPublic = CommonUtils.isTrue(this.query['isPublic'] ?? true);

  @ViewChild(ZvHeaderComponent) private readonly header!: ZvHeaderComponent;
  private readonly wishListRest = inject(WishListRest);
  private readonly backService = inject(BackService);
  private readonly indicators = inject(LoadingController);

  /** Shows a button in the header that saves the list, and stays visible after a tap. */
  ionViewWillEnter(): void {
    Object.assign(this.header, { showConfirm: true, isOneClick: false });
  }

  /** Saves the list, then returns to the previous page. If the name is missing or already exists, only shows an error. */
  confirm(): void {
    if (!this.validate([['dirName', !this.dirName.trim(), 'Please enter a list name.']])) return;
    const { id, dirName, description, isPublic, wishListRest } = this;
    const { customerId } = this.clientInfo;
    const request = id
      ? wishListRest.editWishListDir(customerId, id, dirName, description, isPublic)
      : wishListRest.createWishListDir(customerId, dirName, description, isPublic);
    this.sending.run(request, {
      loading: this.indicators,
      onSuccess: () => this.close(),
      onRefused: ({ state }) => {
        if (state === ResponseState.NameExists)
          this.showError('dirName', 'Sorry! A list with this name already exists.');
        else void this.toasts.show('System error!');
      },
      onUnknownOutcome: () => ifServerConfirms(this.findSavedList(), () => this.close()),
    });
  }

  /** Loads the lists, and emits whether one of them has the name, description and visibility in the form. */
  private findSavedList(): Observable<boolean> {
    const formValues = [this.dirName.trim(), this.description ?? '', this.isPublic].join('\n');
    return this.wishListRest
      .wishListDirs([], /* excludeDirId */ 0)
      .pipe(
        map((lists) =>
          lists.some(
            ({ id, name, description = '', isPublic }) =>
              (!this.id || id === this.id) && [name, description, !!isPublic].join('\n') === formValues,
          ),
        ),
      );
  }

  private close(): void {
    void this.backService.doBack();
  }
}

/** Routes of the page. */
export const WishListDirPageModule: Routes = [{ path: '', component: WishListDirPage }];

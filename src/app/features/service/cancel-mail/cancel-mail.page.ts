import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { UnsubscribeRequest } from '../../../core/records/requests';
import { IndexRest } from '../../../core/rest/index-rest';
import { settings } from '../../../core/settings';
import { CheckFieldComponent } from '../../../shared/form/check-field.component';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { PAGE_IMPORTS } from '../../../shared/page-imports';

const REASONS = [
  "Like our deals but don't want to receive as many e-mails",
  'Price is too high',
  'Discount is insufficient',
  'Poor Email page design',
];

/** Form to unsubscribe from the newsletter. The link that opens the page identifies the customer. */
@Component({
  selector: 'app-cancel-mail',
  imports: [...PAGE_IMPORTS, CheckFieldComponent, FieldComponent],
  templateUrl: './cancel-mail.page.html',
  styleUrl: './cancel-mail.page.css',
})
export class CancelMailPage extends FormPage {
  readonly reasons = REASONS.map((text) => ({ text, isSelected: false }));
  /** What the customer will no longer receive. */
  readonly losses = [
    'The latest information on product updates.',
    'Weekly e-mail features and offers just for you.',
    `New promotion and coupon notices from ${settings.webDomain}.`,
  ];
  /** Whether the form is shown. False after unsubscribing. */
  isTrue = true;
  otherReasons?: string;

  private readonly query = inject(ActivatedRoute).snapshot.queryParams;
  readonly email: string | undefined = this.query['email'];
  private readonly indexRest = inject(IndexRest);

  /** Unsubscribes the customer from the newsletter. Then replaces the form by a confirmation. */
  unsubscribe(): void {
    const { email, otherReasons } = this;
    const { mailId, userId, userType, newsletterType } = this.query;
    const request: UnsubscribeRequest = {
      email,
      mailId,
      userId,
      userType,
      newsletterType,
      reasons: this.reasons.filter(({ isSelected }) => isSelected).map(({ text }) => text.zvtranslate()),
      otherReasons,
    };
    this.sending.run(this.indexRest.cancelMail(request), {
      isSuccess: (response) => response?.state === 0,
      onSuccess: () => void (this.isTrue = false),
      // the customer can simply send the form again
      onUnknownOutcome: () => undefined,
    });
  }
}

/** Routes of the page. */
export const CancelMailPageModule: Routes = [{ path: '', component: CancelMailPage }];

import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { UnsubscribeRequest } from '../../../core/records/requests';
import { IndexRest } from '../../../core/rest/index-rest';
import { settings } from '../../../core/settings';
import { CheckFieldComponent } from '../../../shared/form/check-field.component';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { Drafts } from '../drafts.service';

const REASONS = [
  "Like our deals but don't want to receive as many e-mails",
  'Price is too high',
  'Discount is insufficient',
  'Poor Email page design',
];

interface Farewell {
  reasons: Set<string>;
  /** Absent as long as nothing was typed. */
  text?: string;
}

/** Ends a newsletter. A link in the newsletter leads here and says whose it is. */
@Component({
  selector: 'app-cancel-mail',
  imports: [...PAGE_IMPORTS, CheckFieldComponent, FieldComponent],
  templateUrl: './cancel-mail.page.html',
  styleUrl: './cancel-mail.page.css',
})
export class CancelMailPage extends FormPage {
  readonly reasons = REASONS;
  readonly losses = [
    'The latest information on product updates.',
    'Weekly e-mail features and offers just for you.',
    `New promotion and coupon notices from ${settings.webDomain}.`,
  ];
  /** The form shows; else the newsletter has ended. */
  isTrue = true;

  private readonly query = inject(ActivatedRoute).snapshot.queryParams;
  readonly email: string | undefined = this.query['email'];
  private readonly drafts = inject(Drafts);
  private readonly indexRest = inject(IndexRest);

  get farewell(): Farewell {
    return this.drafts.open(`newsletter ${this.email}`, () => ({ reasons: new Set<string>(), text: undefined }));
  }

  tick(reason: string, isTicked: boolean): void {
    const { reasons } = this.farewell;
    if (isTicked) reasons.add(reason);
    else reasons.delete(reason);
  }

  doCancel(): void {
    const { farewell, email } = this;
    const { mailId, userId, userType, newsletterType } = this.query;
    const request: UnsubscribeRequest = {
      email,
      mailId,
      userId,
      userType,
      newsletterType,
      reasons: REASONS.filter((reason) => farewell.reasons.has(reason)).map((reason) => reason.zvtranslate()),
      otherReasons: farewell.text,
    };
    this.sending.run(this.indexRest.cancelMail(request), {
      isSuccess: (answer) => answer?.state === 0,
      onSuccess: () => {
        this.isTrue = false;
        this.drafts.remove(farewell);
      },
      // nobody can tell; once more does no harm
      onUnknownOutcome: () => undefined,
    });
  }
}

export const CancelMailPageModule: Routes = [{ path: '', component: CancelMailPage }];

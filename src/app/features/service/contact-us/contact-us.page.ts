import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { defer, filter, switchMap } from 'rxjs';
import { SiteHelpRest } from '../../../core/rest/site-help-rest';
import { settings } from '../../../core/settings';
import { CommonUtils } from '../../../core/util/common-utils';
import { openHelpPage } from '../../../core/util/help-page';
import { PhotoUploads } from '../../../shared/camera/photo-uploads';
import { EmailFieldComponent } from '../../../shared/form/email-field.component';
import { FormPage } from '../../../shared/form/form-page';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { Draft, Drafts, hasContent, markWhileSending } from '../drafts.service';
import { isPageVisible } from '../shared/is-page-visible';
import { MessagePhotos } from '../shared/message-photos.service';
import { WriteBoxComponent } from '../shared/write-box.component';

type Topic = 'product' | 'media';

interface MessageDraft extends Draft {
  /** Undefined until the customer has typed it. */
  email?: string;
  text: string;
  photos: PhotoUploads;
  topic?: Topic;
}

/** Form for a message to customer service, also for visitors. */
@Component({
  selector: 'app-contact-us',
  imports: [...PAGE_IMPORTS, EmailFieldComponent, WriteBoxComponent],
  templateUrl: './contact-us.page.html',
  styleUrl: './contact-us.page.css',
})
export class ContactUsPage extends FormPage {
  readonly topics: [Topic, string][] = [
    ['product', 'About Products/Order'],
    ['media', 'About Media Collaborations'],
  ];
  readonly contact = settings.contact;
  sendSuccess = false;

  private readonly drafts = inject(Drafts);
  private readonly messagePhotos = inject(MessagePhotos);
  private readonly siteHelpRest = inject(SiteHelpRest);

  constructor() {
    super();
    // without text and photos, discard the draft: it may contain an e-mail address that was typed for an earlier message
    if (!hasContent(this.draft)) this.drafts.remove(this.draft);
  }

  get draft(): MessageDraft {
    return this.drafts.open('contact', () => ({
      text: '',
      photos: this.messagePhotos.createUploads({ maxCount: () => Infinity }),
    }));
  }

  get email(): string {
    return this.draft.email ?? this.clientInfo.customer?.email ?? '';
  }

  get phone() {
    return this.contact.phones[this.clientInfo.lang];
  }

  get canSend(): boolean {
    const { text, photos, topic } = this.draft;
    return !!topic && (!!text.trim() || photos.entries.length > 0);
  }

  toggleTopic(topic: Topic): void {
    const { draft } = this;
    draft.topic = draft.topic === topic ? undefined : topic;
  }

  /** Lets the customer take or select a photo, and uploads it. */
  openMenu(): void {
    void this.messagePhotos.selectPhotos(this.draft.photos, /* maxSelected */ 1);
  }

  /**
   * Sends the message, clears its text and photos, and confirms that. Sends nothing if the e-mail address is invalid or a
   * photo can't be uploaded.
   */
  submit(): void {
    const { draft, email } = this;
    const { text, photos, topic } = draft;
    const isComplete = this.validate([
      ['email', !email.trim(), 'Please enter your e-mail address.'],
      ['email', !CommonUtils.isEmail(email.trim()), 'Please enter a correct email address.'],
    ]);
    if (!isComplete) return;
    this.sendSuccess = false;
    const request = defer(() => photos.retryFailed()).pipe(
      filter(Boolean),
      switchMap(() => {
        const names = photos.uploaded.map(({ fileName }) => fileName);
        const files = photos.uploaded.map(({ imgName }) => imgName);
        return this.siteHelpRest.saveHelpUs(email, topic === 'product', topic === 'media', text, names, files);
      }),
    );
    this.sending.run(markWhileSending(draft, request), {
      isSuccess: (response) => response?.state === 0,
      onSuccess: () => {
        this.sendSuccess = true;
        draft.text = '';
        photos.remove(...photos.entries);
        if (!isPageVisible(this.host)) void this.toasts.show('Your message has been sent.');
      },
      // the message stays in the form and may be sent again
      onUnknownOutcome: () => undefined,
    });
  }

  toTerms(): void {
    openHelpPage('terms');
  }
}

/** Routes of the page. */
export const ContactUsPageModule: Routes = [{ path: '', component: ContactUsPage }];

import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { defer, filter, map, Observable, of, switchMap } from 'rxjs';
import { ApiResult } from '../../../core/response-state';
import { Id } from '../../../core/rest/session-params';
import { TicketRest } from '../../../core/rest/ticket-rest';
import { openPage } from '../../../core/util/open-page';
import { PhotoUploads } from '../../../shared/camera/photo-uploads';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { ifServerConfirms } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { Draft, Drafts, markWhileSending } from '../drafts.service';
import { isPageVisible } from '../shared/is-page-visible';
import { isSameText } from '../shared/is-same-text';
import { MessagePhotos } from '../shared/message-photos.service';
import { platformCode } from '../shared/platform-code';
import { categoryName, selectCategory } from '../shared/ticket-categories';
import { WriteBoxComponent } from '../shared/write-box.component';

interface TicketDraft extends Draft {
  /** 0 until a category is selected. */
  categoryId: number;
  subject: string;
  text: string;
  photos: PhotoUploads;
}

/** Form for a new ticket. */
@Component({
  selector: 'app-send-message-detail',
  imports: [...PAGE_IMPORTS, FieldComponent, WriteBoxComponent],
  templateUrl: './send-message-detail.page.html',
})
export class SendMessageDetailPage extends FormPage {
  private readonly drafts = inject(Drafts);
  private readonly messagePhotos = inject(MessagePhotos);
  private readonly ticketRest = inject(TicketRest);

  get draft(): TicketDraft {
    return this.drafts.open('new ticket', () => ({
      categoryId: 0,
      subject: '',
      text: '',
      photos: this.messagePhotos.createUploads(),
    }));
  }

  get currentCategoryName(): string {
    return categoryName(this.draft.categoryId);
  }

  /** Lets the customer select a category. A choice updates the field's error message. */
  async openCategorySelect(): Promise<void> {
    const { draft } = this;
    const selected = await selectCategory(this.modalCtrl, draft.categoryId, 'Selected Category');
    if (selected === undefined) return;
    draft.categoryId = selected;
    this.verify('category');
  }

  /** Lets the customer take or select photos, and uploads them. */
  openMenu(): void {
    void this.messagePhotos.selectPhotos(this.draft.photos);
  }

  /** Shows the error of this field, or removes it if the value is valid now. */
  verify(field: 'category' | 'subject' | 'content'): void {
    const [, isInvalid, message] = this.checks().find(([name]) => name === field)!;
    if (isInvalid) this.errors.set(field, message);
    else this.errors.delete(field);
  }

  /** Sends the ticket, then opens it. If the form is invalid, only shows the errors. */
  sendTextMessage(): void {
    if (!this.validate(this.checks())) return;
    const { draft } = this;
    this.sending.run(markWhileSending(draft, this.createTicket(draft)), {
      isSuccess: (response) => response?.state === 0,
      onSuccess: ({ data }) => this.onSent(data!, draft),
      onUnknownOutcome: () => ifServerConfirms(this.findTicket(draft), (id) => this.onSent(id, draft)),
    });
  }

  /** Returns for each field its name, whether it is invalid, and the error message. */
  private checks(): [string, boolean, string][] {
    const { categoryId, subject, text } = this.draft;
    return [
      ['category', !categoryId, 'Please select a category.'],
      ['subject', !subject, 'You must provide a subject.'],
      ['content', !text, 'You must provide content.'],
    ];
  }

  /** Creates the ticket with its photos. Emits the response, or nothing if a photo can't be uploaded. */
  private createTicket(draft: TicketDraft): Observable<ApiResult<Id>> {
    const { categoryId, subject, text, photos } = draft;
    return defer(() => photos.retryFailed()).pipe(
      // if another customer has signed in meanwhile, keep the draft for its author
      filter((areAllUploaded) => areAllUploaded && this.draft === draft),
      switchMap(() => {
        const names = photos.uploaded.map(({ fileName }) => fileName);
        const files = photos.uploaded.map(({ imgName }) => imgName);
        return this.ticketRest.addTicket(this.clientInfo.customerId, categoryId, subject, text, names, files);
      }),
    );
  }

  /** Emits the id of a ticket with the category, subject and text of the draft, or undefined if there is none. */
  private findTicket({ categoryId, subject, text }: TicketDraft): Observable<Id | undefined> {
    const { customerId } = this.clientInfo;
    return this.ticketRest.ticketList(customerId, /* page */ 1, categoryId, /* isCurrent */ 1, subject).pipe(
      map((tickets) => tickets?.find((ticket) => ticket.subject.trim() === subject.trim())?.id),
      switchMap((id) =>
        id === undefined
          ? of(undefined)
          : this.ticketRest
              .ticketDetail(id, platformCode(), customerId)
              .pipe(map((newestFirst) => (isSameText(newestFirst?.at(-1)?.body, text) ? id : undefined))),
      ),
    );
  }

  /** Removes the draft and opens the new ticket. If the customer has left the page, a toast confirms the ticket instead. */
  private onSent(ticketId: Id, draft: TicketDraft): void {
    if (!this.drafts.remove(draft)) return;
    if (isPageVisible(this.host)) openPage(this.navCtrl, '/message-detail', { ticketId });
    else void this.toasts.show('Your message has been sent.');
  }
}

/** Routes of the page. */
export const SendMessageDetailPageModule: Routes = [{ path: '', component: SendMessageDetailPage }];

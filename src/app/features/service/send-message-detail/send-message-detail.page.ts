import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { concat, defer, EMPTY, filter, map, Observable, of, switchMap, take } from 'rxjs';
import { ApiResult } from '../../../core/response-state';
import { Id } from '../../../core/rest/session-params';
import { TicketRest } from '../../../core/rest/ticket-rest';
import { openPage } from '../../../core/util/open-page';
import { PhotoUploads } from '../../../shared/camera/photo-uploads';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { ifConfirmed } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { Draft, Drafts, markWhileSending } from '../drafts.service';
import { isPageVisible } from '../shared/is-page-visible';
import { MessagePhotos } from '../shared/message-photos.service';
import { platformCode } from '../shared/platform-code';
import { categoryName, chooseCategory } from '../shared/ticket-categories';
import { WriteBoxComponent } from '../shared/write-box.component';

interface TicketDraft extends Draft {
  /** 0 as long as nothing was chosen. */
  categoryId: number;
  subject: string;
  text: string;
  photos: PhotoUploads;
  /** It went off, and may have arrived. */
  isUnsure?: boolean;
}

/** Begins a conversation with the shop's service. */
@Component({
  selector: 'app-send-message-detail',
  imports: [...PAGE_IMPORTS, FieldComponent, WriteBoxComponent],
  templateUrl: './send-message-detail.page.html',
})
export class SendMessageDetailPage extends FormPage {
  private readonly drafts = inject(Drafts);
  private readonly photos = inject(MessagePhotos);
  private readonly ticketRest = inject(TicketRest);

  get draft(): TicketDraft {
    return this.drafts.open('new ticket', () => ({
      categoryId: 0,
      subject: '',
      text: '',
      photos: this.photos.createUploads(),
    }));
  }

  get currentCategoryName(): string {
    return categoryName(this.draft.categoryId);
  }

  async openCategorySelect(): Promise<void> {
    const { draft } = this;
    const chosen = await chooseCategory(this.modalCtrl, draft.categoryId, 'Selected Category');
    if (chosen === undefined) return;
    draft.categoryId = chosen;
    this.verify('category');
  }

  openMenu(): void {
    void this.photos.add(this.draft.photos);
  }

  /** A field that was left empty says so. */
  verify(field: 'category' | 'subject' | 'content'): void {
    const [, wrong, message] = this.checks().find(([name]) => name === field)!;
    if (wrong) this.errors.set(field, message);
    else this.errors.delete(field);
  }

  sendTextMessage(): void {
    if (!this.validate(this.checks())) return;
    const { draft } = this;
    this.sending.run(markWhileSending(draft, this.deliver(draft)), {
      isSuccess: (answer) => answer?.state === 0,
      onSuccess: ({ data }) => this.open(data!, draft),
      onUnknownOutcome: () => ifConfirmed(this.find(draft), (id) => this.open(id, draft)),
      onNotApplied: () => (draft.isUnsure = false),
    });
  }

  private checks(): [string, boolean, string][] {
    const { categoryId, subject, text } = this.draft;
    return [
      ['category', !categoryId, 'Please select a category.'],
      ['subject', !subject, 'You must provide a subject.'],
      ['content', !text, 'You must provide content.'],
    ];
  }

  /** Only with all its photos. After a lost answer the shop is asked first whether it has the ticket. */
  private deliver(draft: TicketDraft): Observable<ApiResult<Id>> {
    const { categoryId, subject, text, photos } = draft;
    const known = defer(() => (draft.isUnsure ? this.find(draft) : of(undefined))).pipe(
      filter((id) => id !== undefined),
      map((data) => ({ state: 0, data })),
    );
    const sent = defer(() => {
      // it waits for its writer when somebody else holds the phone by now
      if (this.draft !== draft) return EMPTY;
      draft.isUnsure = true;
      const names = photos.uploaded.map(({ fileName }) => fileName);
      const files = photos.uploaded.map(({ imgName }) => imgName);
      return this.ticketRest.addTicket(this.clientInfo.customerId, categoryId, subject, text, names, files);
    });
    return defer(() => photos.retryFailed()).pipe(
      filter((isComplete) => isComplete),
      switchMap(() => concat(known, sent).pipe(take(1))),
    );
  }

  /** The ticket that begins with what was written, if there is one. */
  private find({ categoryId, subject, text }: TicketDraft): Observable<Id | undefined> {
    const { customerId } = this.clientInfo;
    return this.ticketRest.ticketList(customerId, 1, categoryId, 1, subject).pipe(
      map((tickets) => tickets?.find((ticket) => ticket.subject.trim() === subject.trim())?.id),
      switchMap((id) =>
        id === undefined
          ? of(undefined)
          : this.ticketRest
              .ticketDetail(id, platformCode(), customerId)
              .pipe(map((messages) => (messages?.at(-1)?.body?.trim() === text.trim() ? id : undefined))),
      ),
    );
  }

  private open(ticketId: Id, draft: TicketDraft): void {
    if (!this.drafts.remove(draft)) return;
    if (isPageVisible(this.host)) openPage(this.navCtrl, '/message-detail', { ticketId });
    else void this.toasts.show('Your message has been sent.');
  }
}

export const SendMessageDetailPageModule: Routes = [{ path: '', component: SendMessageDetailPage }];

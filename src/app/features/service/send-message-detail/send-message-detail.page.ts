import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { concat, defer, EMPTY, filter, map, Observable, of, switchMap, take } from 'rxjs';
import { ApiResult } from '../../../core/response-state';
import { Id } from '../../../core/rest/session-values';
import { TicketRest } from '../../../core/rest/ticket-rest';
import { openPage } from '../../../core/util/open-page';
import { PhotoUploads } from '../../../shared/camera/photo-uploads';
import { whenDone } from '../../../shared/change';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { PAGE } from '../../../shared/page';
import { Draft, Drafts, underWay } from '../drafts.service';
import { isInSight } from '../pieces/in-sight';
import { MessagePhotos } from '../pieces/message-photos.service';
import { platformCode } from '../pieces/platform-code';
import { categoryName, chooseCategory } from '../pieces/ticket-categories';
import { WriteBoxComponent } from '../pieces/write-box.component';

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
  imports: [...PAGE, FieldComponent, WriteBoxComponent],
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
      photos: this.photos.none(),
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
    if (wrong) this.mistakes.set(field, message);
    else this.mistakes.delete(field);
  }

  sendTextMessage(): void {
    if (!this.passes(this.checks())) return;
    const { draft } = this;
    this.sending.run(underWay(draft, this.deliver(draft)), {
      isDone: (answer) => answer?.state === 0,
      done: ({ data }) => this.open(data!, draft),
      unclear: () => whenDone(this.find(draft), (id) => this.open(id, draft)),
      failed: () => (draft.isUnsure = false),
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
      const names = photos.arrived.map(({ fileName }) => fileName);
      const files = photos.arrived.map(({ imgName }) => imgName);
      return this.ticketRest.addTicket(this.clientInfo.customerId, categoryId, subject, text, names, files);
    });
    return defer(() => photos.complete()).pipe(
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
    if (!this.drafts.forget(draft)) return;
    if (isInSight(this.host)) openPage(this.navCtrl, '/message-detail', { ticketId });
    else void this.toasts.show('Your message has been sent.');
  }
}

export const SendMessageDetailPageModule: Routes = [{ path: '', component: SendMessageDetailPage }];

import { Component, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { concat, defer, EMPTY, ignoreElements, map, Observable, tap } from 'rxjs';
import { rejectEmpty, suppressErrorToast } from '../../../core/http/http-error';
import { TicketReply } from '../../../core/records/ticket';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { TicketRest } from '../../../core/rest/ticket-rest';
import { BasePage } from '../../../shared/base/base-page';
import { UploadedPhoto } from '../../../shared/camera/photo-uploads';
import { ifConfirmed, Mutation } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { LoadReason } from '../../../shared/stale-data-policy';
import { Drafts, markWhileSending } from '../drafts.service';
import { MessagePhotos } from '../shared/message-photos.service';
import { platformCode } from '../shared/platform-code';
import { WriteBoxComponent } from '../shared/write-box.component';
import { removeDelivered, Reply } from './reply';
import { TicketReplyComponent } from './ticket-reply.component';

/** A conversation with the shop's service, and the place to answer. */
@Component({
  selector: 'app-message-detail',
  imports: [...PAGE_IMPORTS, TicketReplyComponent, WriteBoxComponent],
  templateUrl: './message-detail.page.html',
  styleUrl: './message-detail.page.css',
})
export class MessageDetailPage extends BasePage {
  @ViewChild(IonContent) private readonly content?: IonContent;

  /** Empty until the first message has begun a ticket. */
  ticketId: number | string = inject(ActivatedRoute).snapshot.queryParams['ticketId'] ?? '';
  readonly conversation = new RecordLoader(
    () => this.ask(),
    () => this.countUnread(),
  );
  readonly sending = new Mutation();
  private readonly drafts = inject(Drafts);
  private readonly photos = inject(MessagePhotos);
  private readonly ticketRest = inject(TicketRest);
  private readonly customerRest = inject(CustomerRest);

  constructor() {
    super();
    this.onSessionChange(() => this.load('session-changed'));
  }

  get reply(): Reply {
    return this.drafts.open(`ticket ${this.ticketId}`, () => ({
      text: '',
      photos: this.photos.createUploads({ failed: 'Some images failed to upload' }),
      sent: [],
    }));
  }

  /** Oldest first. */
  get currentMessages(): TicketReply[] {
    return [...(this.conversation.value ?? []), ...this.reply.sent];
  }

  get canSend(): boolean {
    const { text, photos } = this.reply;
    return !!text.trim() || photos.entries.length > 0;
  }

  ionViewWillEnter(): void {
    this.load('refresh');
  }

  load(why: LoadReason): void {
    if (this.ticketId) this.conversation.load(why);
  }

  /** They go off at once. */
  async openMenu(): Promise<void> {
    const { reply } = this;
    await this.photos.add(reply.photos);
    this.deliver(reply);
  }

  /** Photos that did not arrive get another try. */
  async sendTextMessage(): Promise<void> {
    const { reply } = this;
    const { text } = reply;
    await reply.photos.retryFailed();
    this.deliver(reply, text);
  }

  /**
   * Sends the photos that the shop has, then the text that stood there when the customer sent it: what is typed since then
   * waits for its own tap.
   */
  private deliver(reply: Reply, written = ''): void {
    let photos: UploadedPhoto[] = [];
    let text: string | null = null;
    const post = defer(() => {
      // it waits for its writer when somebody else holds the phone by now
      if (this.reply !== reply) return EMPTY;
      photos = reply.photos.uploaded;
      // after a lost answer it may turn out to have arrived
      if (!photos.length && reply.text.startsWith(written)) text = written;
      if (!photos.length && !text?.trim()) return EMPTY;
      reply.knownMessageIds = new Set(this.currentMessages.map(({ id }) => id));
      return markWhileSending(reply, this.post(text, photos));
    });
    this.sending.run(concat(this.makeSure(reply), post), {
      // the shop may name the message or only its ticket
      isSuccess: (message) => (message?.id ?? message?.ticketId) != null,
      onSuccess: (message) => {
        reply.photos.remove(...photos);
        // what was typed meanwhile stays
        if (text && reply.text.startsWith(text)) reply.text = reply.text.slice(text.length);
        reply.knownMessageIds = undefined;
        this.append(message, reply);
        // the present one ends first
        if (!text) void Promise.resolve().then(() => this.deliver(reply, written));
      },
      onUnknownOutcome: () => {
        const hasArrived = this.look().pipe(map(() => !reply.knownMessageIds));
        return ifConfirmed(hasArrived, () => !text && this.deliver(reply, written));
      },
      onNotApplied: () => (reply.knownMessageIds = undefined),
    });
  }

  /** After a lost answer the shop is asked first what it has. */
  private makeSure(reply: Reply): Observable<never> {
    if (!this.ticketId || (this.conversation.value && !reply.knownMessageIds)) return EMPTY;
    return this.look().pipe(ignoreElements());
  }

  /** What the shop has now, also on the page. */
  private look(): Observable<TicketReply[]> {
    return this.ask().pipe(tap((value) => Object.assign(this.conversation, { value, error: undefined })));
  }

  private post(text: string | null, photos: UploadedPhoto[]): Observable<TicketReply> {
    const { customerId } = this.clientInfo;
    if (text) return this.ticketRest.addTicketReply(customerId, this.ticketId, text);
    const [names, files] = [photos.map(({ fileName }) => fileName), photos.map(({ imgName }) => imgName)];
    return this.ticketRest.addTicketReply(customerId, this.ticketId, null, names, files);
  }

  private append(message: TicketReply, reply: Reply): void {
    if (!this.ticketId && message.ticketId != null) {
      // what is still to be sent goes on in the ticket that it has begun
      this.drafts.remove(reply);
      this.ticketId = message.ticketId;
      this.drafts.open(`ticket ${this.ticketId}`, () => reply);
    }
    if (message.id != null && message.replyType) reply.sent.push(message);
    // it has not said what is to be shown
    else this.load('invalidated');
    this.toBottom();
  }

  private ask(): Observable<TicketReply[]> {
    const { reply } = this;
    return this.ticketRest.ticketDetail(this.ticketId, platformCode(), this.clientInfo.customerId).pipe(
      rejectEmpty(),
      map((messages) => [...messages].reverse()),
      tap((messages) => {
        removeDelivered(reply, messages);
        // one that went off meanwhile may not be among them yet
        reply.sent = reply.sent.filter(({ id }) => !messages.some((message) => message.id === id));
        this.toBottom();
      }),
    );
  }

  /** What is shown here is read: the icons of other pages count it no longer. */
  private countUnread(): void {
    const { clientInfo } = this;
    const { customerId } = clientInfo;
    if (!clientInfo.unreadMsgNum) return;
    this.customerRest.getAccountHomeInfo().subscribe({
      next: (info) => {
        if (info && clientInfo.customerId === customerId) clientInfo.unreadMsgNum = info.messagesQty;
      },
      error: suppressErrorToast,
    });
  }

  /** The latest message stands there, once it is drawn. */
  private toBottom(): void {
    setTimeout(() => void this.content?.scrollToBottom());
  }
}

export const MessageDetailPageModule: Routes = [{ path: '', component: MessageDetailPage }];

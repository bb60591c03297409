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
import { ifServerConfirms, Mutation } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { LoadReason } from '../../../shared/stale-data-policy';
import { Drafts, markWhileSending } from '../drafts.service';
import { MessagePhotos } from '../shared/message-photos.service';
import { platformCode } from '../shared/platform-code';
import { WriteBoxComponent } from '../shared/write-box.component';
import { removeDelivered, Reply } from './reply';
import { TicketReplyComponent } from './ticket-reply.component';

/** Conversation with customer service: a ticket's messages, and a field for a reply. */
@Component({
  selector: 'app-message-detail',
  imports: [...PAGE_IMPORTS, TicketReplyComponent, WriteBoxComponent],
  templateUrl: './message-detail.page.html',
  styleUrl: './message-detail.page.css',
})
export class MessageDetailPage extends BasePage {
  @ViewChild(IonContent) private readonly content?: IonContent;

  /** Empty until the first message has created the ticket. */
  ticketId: number | string = inject(ActivatedRoute).snapshot.queryParams['ticketId'] ?? '';
  readonly conversation = new RecordLoader(
    () => this.fetchMessages(),
    () => this.updateUnreadCount(),
  );
  readonly sending = new Mutation();
  private readonly drafts = inject(Drafts);
  private readonly messagePhotos = inject(MessagePhotos);
  private readonly ticketRest = inject(TicketRest);
  private readonly customerRest = inject(CustomerRest);

  constructor() {
    super();
    this.onSessionChange(() => this.load('session-changed'));
  }

  get reply(): Reply {
    return this.drafts.open(`ticket ${this.ticketId}`, () => ({
      text: '',
      photos: this.messagePhotos.createUploads({ errorText: 'Some images failed to upload' }),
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

  /** Does nothing before the first message has created the ticket. */
  load(reason: LoadReason): void {
    if (this.ticketId) this.conversation.load(reason);
  }

  /** Lets the customer take or select photos, and sends them at once. */
  async openMenu(): Promise<void> {
    const { reply } = this;
    await this.messagePhotos.selectPhotos(reply.photos);
    this.sendDraft(reply);
  }

  /** Sends the photos and the typed text as two messages. First tries again to upload photos that have failed. */
  async sendTextMessage(): Promise<void> {
    const { reply } = this;
    const { text } = reply;
    await reply.photos.retryFailed();
    this.sendDraft(reply, text);
  }

  /**
   * Sends the uploaded photos of the draft `reply`, then `tappedText`, as two messages, and removes them from the draft.
   * First checks whether an earlier attempt has arrived, so that nothing is sent twice.
   * @param tappedText text at the tap on "Send"; what is typed later is not sent
   */
  private sendDraft(reply: Reply, tappedText = ''): void {
    let photos: UploadedPhoto[] = [];
    let text: string | null = null;
    const sendNext = defer(() => {
      // if another customer has signed in, keep the draft for its author
      if (this.reply !== reply) return EMPTY;
      photos = reply.photos.uploaded;
      // `removeDelivered()` may have removed the text
      if (!photos.length && reply.text.startsWith(tappedText)) text = tappedText;
      if (!photos.length && !text?.trim()) return EMPTY;
      reply.knownMessageIds = new Set(this.currentMessages.map(({ id }) => id));
      return markWhileSending(reply, this.postMessage(text, photos));
    });
    // in a microtask, because `sending` ignores further calls until this one has ended
    const sendRest = () => void Promise.resolve().then(() => this.sendDraft(reply, tappedText));
    this.sending.run(concat(this.checkLastMessage(reply), sendNext), {
      // the response contains either the message or only the id of its ticket
      isSuccess: (message) => (message?.id ?? message?.ticketId) != null,
      onSuccess: (message) => {
        reply.photos.remove(...photos);
        // keep what was typed meanwhile
        if (text && reply.text.startsWith(text)) reply.text = reply.text.slice(text.length);
        reply.knownMessageIds = undefined;
        this.onSent(message, reply);
        if (!text) sendRest();
      },
      onUnknownOutcome: () => {
        // `removeDelivered()` clears the ids if the message has arrived
        const hasArrived = this.reloadMessages().pipe(map(() => !reply.knownMessageIds));
        return ifServerConfirms(hasArrived, () => !text && sendRest());
      },
      onNotApplied: () => (reply.knownMessageIds = undefined),
    });
  }

  /** Loads a missing conversation, or looks for a message whose response was lost. */
  private checkLastMessage(reply: Reply): Observable<never> {
    if (!this.ticketId || (this.conversation.value && !reply.knownMessageIds)) return EMPTY;
    return this.reloadMessages().pipe(ignoreElements());
  }

  /** Loads and shows the conversation. Unlike `load()`, shows no loading state. */
  private reloadMessages(): Observable<TicketReply[]> {
    return this.fetchMessages().pipe(tap((value) => Object.assign(this.conversation, { value, error: undefined })));
  }

  /** Sends the text or the photos. Emits the sent message, or only its `ticketId`. The first message creates the ticket. */
  private postMessage(text: string | null, photos: UploadedPhoto[]): Observable<TicketReply> {
    const { customerId } = this.clientInfo;
    if (text) return this.ticketRest.addTicketReply(customerId, this.ticketId, text);
    const [names, files] = [photos.map(({ fileName }) => fileName), photos.map(({ imgName }) => imgName)];
    return this.ticketRest.addTicketReply(customerId, this.ticketId, null, names, files);
  }

  /** Shows the sent message and scrolls to it. After the first message, also stores the id of the new ticket. */
  private onSent(message: TicketReply, reply: Reply): void {
    if (!this.ticketId && message.ticketId != null) {
      // keep the draft for the new ticket, since it may still contain the text
      this.drafts.remove(reply);
      this.ticketId = message.ticketId;
      this.drafts.open(`ticket ${this.ticketId}`, () => reply);
    }
    if (message.id != null && message.replyType) reply.sent.push(message);
    else this.load('invalidated');
    this.scrollToBottom();
  }

  /** Emits the messages, oldest first. Also removes from the draft what the server has received, and scrolls to the end. */
  private fetchMessages(): Observable<TicketReply[]> {
    const { reply } = this;
    return this.ticketRest.ticketDetail(this.ticketId, platformCode(), this.clientInfo.customerId).pipe(
      rejectEmpty(),
      map((newestFirst) => [...newestFirst].reverse()),
      tap((messages) => {
        removeDelivered(reply, messages);
        // keep a message that was sent meanwhile: the response may not contain it
        reply.sent = reply.sent.filter(({ id }) => !messages.some((message) => message.id === id));
        this.scrollToBottom();
      }),
    );
  }

  /** Reloads the number of unread messages if there were any: those of this conversation are read now. */
  private updateUnreadCount(): void {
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

  private scrollToBottom(): void {
    setTimeout(() => void this.content?.scrollToBottom());
  }
}

/** Routes of the page. */
export const MessageDetailPageModule: Routes = [{ path: '', component: MessageDetailPage }];

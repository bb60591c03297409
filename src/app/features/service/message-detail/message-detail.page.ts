import { Component, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map, Observable } from 'rxjs';
import { rejectEmpty, suppressErrorToast } from '../../../core/http/http-error';
import { TicketReply } from '../../../core/records/ticket';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { TicketRest } from '../../../core/rest/ticket-rest';
import { BasePage } from '../../../shared/base/base-page';
import { PhotoUploads, UploadedPhoto } from '../../../shared/camera/photo-uploads';
import { ifServerConfirms, Mutation } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { LoadReason } from '../../../shared/stale-data-policy';
import { Draft, Drafts, markWhileSending } from '../drafts.service';
import { isSameText } from '../shared/is-same-text';
import { MessagePhotos } from '../shared/message-photos.service';
import { platformCode } from '../shared/platform-code';
import { WriteBoxComponent } from '../shared/write-box.component';
import { TicketReplyComponent } from './ticket-reply.component';

/** Unsent reply to a ticket. Text and photos are sent as separate messages. */
interface Reply extends Draft {
  text: string;
  photos: PhotoUploads;
}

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
  /** The messages, oldest first. */
  readonly conversation = new RecordLoader(
    () => this.fetchMessages(),
    () => {
      this.scrollToBottom();
      this.updateUnreadCount();
    },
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

  get currentMessages(): TicketReply[] | undefined {
    return this.conversation.value;
  }

  get reply(): Reply {
    return this.drafts.open(`ticket ${this.ticketId}`, () => ({
      text: '',
      photos: this.messagePhotos.createUploads({ errorText: 'Some images failed to upload' }),
    }));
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
   * @param tappedText text at the tap on "Send"; what is typed later is not sent
   */
  private sendDraft(reply: Reply, tappedText = ''): void {
    const photos = reply.photos.uploaded;
    const text = photos.length ? null : tappedText;
    // if another customer has signed in, keep the draft for its author
    if (this.reply !== reply || text?.trim() === '') return;
    const onSuccess = (message: TicketReply) => {
      reply.photos.remove(...photos);
      // keep what was typed meanwhile
      if (text && reply.text.startsWith(text)) reply.text = reply.text.slice(text.length);
      this.onSent(message, reply);
      // `sending` ignores further calls until this one has ended
      if (!text) void Promise.resolve().then(() => this.sendDraft(reply, tappedText));
    };
    this.sending.run(markWhileSending(reply, this.postMessage(text, photos)), {
      // the response contains either the message or only the id of its ticket
      isSuccess: (message) => (message?.id ?? message?.ticketId) != null,
      onSuccess,
      // without the earlier messages, the new one can't be told from them
      onUnknownOutcome: () =>
        this.conversation.value && ifServerConfirms(this.findSentMessage(text, photos), onSuccess),
    });
  }

  /** Emits the message with this text or these photos if the server has received it, otherwise undefined. */
  private findSentMessage(text: string | null, photos: UploadedPhoto[]): Observable<TicketReply | undefined> {
    const knownIds = this.conversation.value!.map(({ id }) => id);
    const hasContent = ({ body, attachments }: TicketReply) =>
      text ? isSameText(body, text) : !!attachments?.some(({ fileName }) => fileName === photos[0].fileName);
    return this.fetchMessages().pipe(
      map((messages) => messages.find((message) => !knownIds.includes(message.id) && hasContent(message))),
    );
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
    const { value: messages, loading } = this.conversation;
    // a pending response may not contain the message
    if (!messages || loading || !message.replyType) return this.load('invalidated');
    this.conversation.value = [...messages, message];
    this.scrollToBottom();
  }

  private fetchMessages(): Observable<TicketReply[]> {
    return this.ticketRest.ticketDetail(this.ticketId, platformCode(), this.clientInfo.customerId).pipe(
      rejectEmpty(),
      map((newestFirst) => [...newestFirst].reverse()),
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

import { Component, inject, Input } from '@angular/core';
import { ModalController } from '../../../core/overlay-controllers';
import { TicketAttachment, TicketReply } from '../../../core/records/ticket';
import { openInSystemApp } from '../../../platform/browser';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { openPictures } from '../../../shared/picture-slide/picture-slide.component';
import { isImgFile } from '../shared/attachment';
import { TicketFiles } from './ticket-files.service';

@Component({
  selector: 'app-ticket-reply',
  imports: [AppSharedModule, LazyImageDirective],
  templateUrl: './ticket-reply.component.html',
  styleUrl: './ticket-reply.component.css',
})
export class TicketReplyComponent {
  @Input({ required: true }) message!: TicketReply;

  readonly isImgFile = isImgFile;
  readonly files = inject(TicketFiles);
  private readonly modalCtrl = inject(ModalController);

  /** Whether the customer has written the message. */
  get isMine(): boolean {
    return ['Customer', 'TicketCenter'].includes(this.message.replyType);
  }

  /** Opens the pictures of the message, starting with this one. */
  showBigImage({ ossName }: TicketAttachment): void {
    const pictures = (this.message.attachments ?? []).filter(({ fileName }) => isImgFile(fileName));
    const images = pictures.map((picture) => picture.ossName);
    void openPictures(this.modalCtrl, { images, imgIndex: images.indexOf(ossName) });
  }

  onContentClick(tap: Event): void {
    const url = (tap.target as Element).closest<HTMLElement>('[data-url]')?.dataset['url'];
    if (url) void openInSystemApp(url);
  }
}

import { inject, Injectable } from '@angular/core';
import { of, tap } from 'rxjs';
import { FileDownloadHelper } from '../../../core/files/file-download-helper';
import { TicketAttachment } from '../../../core/records/ticket';
import { TicketRest } from '../../../core/rest/ticket-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { ToastHelper } from '../../../core/toast-helper';
import { sendReport } from '../../../core/tracking/send-report';
import { getMimeTypeByExt, getTicketAttachmentUrl } from '../shared/attachment';
import { platformCode } from '../shared/platform-code';

/** Download records have no platform code for browsers. These count as iOS. */
const BROWSER_PLATFORM = 3;

@Injectable({ providedIn: 'root' })
export class TicketFiles {
  /** URLs of the web sites from which attachments are downloaded. */
  private ticketAttachmentPre?: string[];
  private readonly downloading = new Set<TicketAttachment>();
  private readonly info = ClientInfo.instance;
  private readonly ticketRest = inject(TicketRest);
  private readonly toasts = inject(ToastHelper);

  isDownloading(file: TicketAttachment): boolean {
    return this.downloading.has(file);
  }

  /** Downloads the attachment, records that on the server, and opens the share sheet. After an error, only shows a toast. */
  downLoadTicket(file: TicketAttachment): void {
    if (this.downloading.has(file)) return;
    this.downloading.add(file);
    this.fetchSites().subscribe({
      next: (sites) => {
        const url = getTicketAttachmentUrl(file, sites, this.info.customerId);
        const type = getMimeTypeByExt(file.fileName);
        void FileDownloadHelper.saveInBackground(url, file.fileName, type, this.toasts, (isSaved) => {
          this.downloading.delete(file);
          if (isSaved) this.recordDownload(file);
        });
      },
      error: () => this.downloading.delete(file),
    });
  }

  private fetchSites() {
    if (this.ticketAttachmentPre) return of(this.ticketAttachmentPre);
    return this.ticketRest.getTicketAttachmentPre().pipe(tap((sites) => (this.ticketAttachmentPre ??= sites)));
  }

  /** Marks the file as downloaded, also on the server. */
  private recordDownload(file: TicketAttachment): void {
    file.isDowload = true;
    const { id: attachmentId, ticketReplayId: ticketItemId, fileName: storePath } = file;
    const platform = platformCode() ?? BROWSER_PLATFORM;
    const { customerId } = this.info;
    const record = { customerId, attachmentId, ticketItemId, platform, storePath };
    sendReport(this.ticketRest.saveTicketAttachmentRecord(record));
  }
}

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

/** How the shop counts a browser here. */
const BROWSER_PLATFORM = 3;

/** Brings the files that the shop sends with its answers. They end in the share sheet. */
@Injectable({ providedIn: 'root' })
export class TicketFiles {
  /** Addresses of the language sites; the first answer holds for the whole run. */
  private ticketAttachmentPre?: string[];
  private readonly running = new Set<TicketAttachment>();
  private readonly info = ClientInfo.instance;
  private readonly ticketRest = inject(TicketRest);
  private readonly toasts = inject(ToastHelper);

  isRunning(file: TicketAttachment): boolean {
    return this.running.has(file);
  }

  /** Also for a file that the customer has already. */
  downLoadTicket(file: TicketAttachment): void {
    if (this.running.has(file)) return;
    this.running.add(file);
    this.sites().subscribe({
      next: (sites) => {
        const address = getTicketAttachmentUrl(file, sites, this.info.customerId);
        const type = getMimeTypeByExt(file.fileName);
        void FileDownloadHelper.saveInBackground(address, file.fileName, type, this.toasts, (saved) => {
          this.running.delete(file);
          if (saved) this.record(file);
        });
      },
      error: () => this.running.delete(file),
    });
  }

  private sites() {
    if (this.ticketAttachmentPre) return of(this.ticketAttachmentPre);
    return this.ticketRest.getTicketAttachmentPre().pipe(tap((sites) => (this.ticketAttachmentPre ??= sites)));
  }

  private record(file: TicketAttachment): void {
    file.isDowload = true;
    const { id: attachmentId, ticketReplayId: ticketItemId, fileName: storePath } = file;
    const platform = platformCode() ?? BROWSER_PLATFORM;
    const { customerId } = this.info;
    const record = { customerId, attachmentId, ticketItemId, platform, storePath };
    sendReport(this.ticketRest.saveTicketAttachmentRecord(record));
  }
}

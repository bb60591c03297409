import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { readEndpoint, slow, withDefault, withoutErrorToast, writeEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { AttachmentDownload } from '../records/requests';
import { Ticket, TicketReply } from '../records/ticket';
import { ApiResult } from '../response-state';
import { CustomerId, Id } from './session-params';

/** Tickets are conversations with customer service. */
@Injectable({ providedIn: 'root' })
export class TicketRest {
  private readonly http = inject(HttpService);

  /** Returns a list page of 20 tickets, or fewer on the last page. `isCurrent` is always 1. */
  ticketList(
    customerId: CustomerId,
    currentPage: number,
    categoryId: number,
    isCurrent: number,
    subject?: string,
  ): Observable<Ticket[]> {
    const query = { customerId, currentPage, categoryId, isCurrent, subject };
    return this.http.get(slow(withDefault(readEndpoint`ticket/ticketlist`, [])), query);
  }

  /** Returns the messages of a ticket, the latest first. `platform`: 2 Android, 3 iOS. */
  ticketDetail(ticketId: Id, platform: number | undefined, customerId: CustomerId): Observable<TicketReply[]> {
    return this.http.get(slow(readEndpoint`ticket/ticketDetail`), { ticketId, platform, customerId });
  }

  /** Reports that the customer has downloaded an attachment. */
  saveTicketAttachmentRecord(record: AttachmentDownload): Observable<unknown> {
    return this.http.post(slow(withoutErrorToast(writeEndpoint`ticket/saveTicketAttachmentRecord`)), record);
  }

  /** Returns the base URLs of attachments for the English, German, French, Russian, Spanish, Japanese and Italian site. */
  getTicketAttachmentPre(): Observable<string[]> {
    return this.http.get(slow(readEndpoint`ticket/ticketAttachmentPre`));
  }

  /** Sends either a text or files. `fileNames`: original names. `fileTemps`: names on the server. */
  addTicketReply(
    customerId: CustomerId,
    ticketId: Id,
    body: string | null,
    fileNames?: string[],
    fileTemps?: string[],
  ): Observable<TicketReply> {
    const reply = { ticketId, body, customerId, fileNames, fileTemps };
    return this.http.post(slow(writeEndpoint`ticket/addTicketReply`), reply, { customerId });
  }

  /** Creates a ticket and returns its id. `fileNames`: original file names. `fileTemps`: names on the server. */
  addTicket(
    customerId: CustomerId,
    categoryId: number,
    subject: string,
    content: string,
    fileNames: string[],
    fileTemps: string[],
  ): Observable<ApiResult<Id>> {
    const ticket = { customerId, categoryId, subject, content, fileNames, fileTemps };
    return this.http.post(slow(writeEndpoint`ticket/addTicket`), ticket);
  }
}

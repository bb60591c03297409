import { Injectable } from '@angular/core';
import { defer, finalize, Observable } from 'rxjs';
import { ClientInfo } from '../../core/session/client-info';
import { PhotoUploads } from '../../shared/camera/photo-uploads';

export interface Draft {
  text?: string;
  photos?: PhotoUploads;
  /** Nobody may send it again meanwhile, not even from another visit to its page. */
  isSending?: boolean;
}

/** Marks the draft for as long as its request runs. */
export const markWhileSending = <T>(draft: Draft, request: Observable<T>): Observable<T> =>
  defer(() => {
    draft.isSending = true;
    return request;
  }).pipe(finalize(() => (draft.isSending = false)));

const VISITOR = 'visitor';

export const hasContent = (draft: Draft | undefined) => !!draft?.text?.trim() || !!draft?.photos?.entries.length;

/**
 * What customers have written to the shop and not sent yet, photos included. It outlives its page: neither a look elsewhere
 * nor a line that breaks loses any of it. Each customer finds only their own.
 */
@Injectable({ providedIn: 'root' })
export class Drafts {
  private readonly drafts = new Map<string, Draft>();

  /** The page changes it as the customer types. What a visitor has begun goes over to the customer who signs in. */
  open<T extends Draft>(to: string, blank: () => T): T {
    const [own, begun] = [ClientInfo.instance.customerId ?? VISITOR, VISITOR].map((owner) => `${owner}:${to}`);
    const isTakenOver = hasContent(this.drafts.get(begun)) && !hasContent(this.drafts.get(own));
    const draft = (this.drafts.get(isTakenOver ? begun : own) ?? blank()) as T;
    if (isTakenOver) this.drafts.delete(begun);
    this.drafts.set(own, draft);
    return draft;
  }

  /** It has arrived. Answers false when that was known already. */
  remove(draft: Draft): boolean {
    const [key] = [...this.drafts].find(([, known]) => known === draft) ?? [];
    return key !== undefined && this.drafts.delete(key);
  }
}

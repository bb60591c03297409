import { Injectable } from '@angular/core';
import { defer, finalize, Observable } from 'rxjs';
import { ClientInfo } from '../../core/session/client-info';
import { PhotoUploads } from '../../shared/camera/photo-uploads';

export interface Draft {
  text?: string;
  photos?: PhotoUploads;
  /** True while the message is being sent, even if its page was opened again meanwhile. */
  isSending?: boolean;
}

/** Sets `draft.isSending` while the request runs. */
export const markWhileSending = <T>(draft: Draft, request: Observable<T>): Observable<T> =>
  defer(() => {
    draft.isSending = true;
    return request;
  }).pipe(finalize(() => (draft.isSending = false)));

const VISITOR_KEY = 'visitor';

export const hasContent = (draft: Draft | undefined) => !!draft?.text?.trim() || !!draft?.photos?.entries.length;

/** Keeps unsent messages and their photos when the customer leaves the page. Each customer has their own drafts. */
@Injectable({ providedIn: 'root' })
export class Drafts {
  private readonly drafts = new Map<string, Draft>();

  /**
   * Returns the stored or a new draft of a form. The page changes this object directly. A visitor's draft passes to the
   * customer who signs in, unless they already have one.
   */
  open<T extends Draft>(formName: string, createDraft: () => T): T {
    const [ownKey, visitorKey] = [ClientInfo.instance.customerId ?? VISITOR_KEY, VISITOR_KEY].map(
      (owner) => `${owner}:${formName}`,
    );
    const isTakenOver = hasContent(this.drafts.get(visitorKey)) && !hasContent(this.drafts.get(ownKey));
    const draft = (this.drafts.get(isTakenOver ? visitorKey : ownKey) ?? createDraft()) as T;
    if (isTakenOver) this.drafts.delete(visitorKey);
    this.drafts.set(ownKey, draft);
    return draft;
  }

  /** Removes a draft. Returns false if it was removed before. */
  remove(draft: Draft): boolean {
    const [key] = [...this.drafts].find(([, stored]) => stored === draft) ?? [];
    return key !== undefined && this.drafts.delete(key);
  }
}

import { filter, Observable } from 'rxjs';
import { RecordLoader } from '../../shared/record-loader';
import { LoadReason } from '../../shared/stale-data-policy';

/** A part of the home content. Remembers for which session it was requested. */
export class HomePart<T extends object> extends RecordLoader<T> {
  private requestedKey?: string;

  /** @param sessionKey returns the session values on which the part depends */
  constructor(
    request: () => Observable<T | null>,
    private readonly sessionKey: () => string,
    onSuccess?: (data: T) => void,
  ) {
    super(() => {
      const key = sessionKey();
      // a response for an earlier session could bring back its currency
      return request().pipe(filter(() => sessionKey() === key));
    }, onSuccess);
  }

  /** Whether there is neither data nor an error yet. */
  get isPending(): boolean {
    return !this.value && !this.error;
  }

  /** Loads the part. Without a reason, only if it was not yet requested in this session. */
  override load(reason?: LoadReason): void {
    const key = this.sessionKey();
    if (!reason && this.requestedKey === key) return;
    this.requestedKey = key;
    super.load(reason ?? 'session-changed');
  }

  /** Makes a failed part pending, so that it is requested again. */
  clearError(): void {
    if (!this.error) return;
    this.clear();
    this.requestedKey = undefined;
  }
}

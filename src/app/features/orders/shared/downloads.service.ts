import { inject, Injectable } from '@angular/core';
import { catchError, concatMap, EMPTY, Observable, of } from 'rxjs';
import { FileDownloadHelper } from '../../../core/files/file-download-helper';
import { HttpError } from '../../../core/http/http-error';
import { ApiResult, ResponseState } from '../../../core/response-state';
import { ToastHelper } from '../../../core/toast-helper';

/** A file that the shop makes when it is asked for. */
export interface Download {
  /** No second one starts while it runs. */
  key: string;
  /** The shop packs the file first. */
  packing?: Observable<unknown>;
  packingFailed?: string;
  /** Answers the address of the file. */
  address: Observable<ApiResult>;
  nameOf: (address: string) => string;
  type: string;
  /** Said when there is no such file. */
  missing?: string;
}

export const ZIP_MIME_TYPE = 'application/zip';

/** The name that an address gives its file; empty when it gives none. */
export const fileNameOf = (address: string) => address.slice(address.lastIndexOf('/') + 1);

/** Brings files of orders. The customer may close the notice; the download goes on, and ends with the share sheet. */
@Injectable()
export class Downloads {
  /** The notice covers the page. */
  isShown = false;
  private readonly running = new Set<string>();
  private readonly toasts = inject(ToastHelper);

  isRunning(key: string): boolean {
    return this.running.has(key);
  }

  start({ key, packing, packingFailed, address, nameOf, type, missing }: Download): void {
    if (this.running.has(key)) return;
    this.running.add(key);
    this.isShown = true;
    const stop = <T>(reason?: string) =>
      catchError<T, Observable<never>>((failure: HttpError) => {
        failure.isHandled = true;
        this.fail(key, reason ?? reasonOf(failure, missing));
        return EMPTY;
      });
    (packing ?? of(null))
      .pipe(
        stop<unknown>(packingFailed),
        concatMap(() => address),
        stop<ApiResult>(),
      )
      .subscribe((answer) => {
        if (answer?.state !== ResponseState.Success) return this.fail(key, 'System error!');
        const file = answer.message ?? '';
        void FileDownloadHelper.saveInBackground(file, nameOf(file), type, this.toasts, () => this.end(key));
      });
  }

  private fail(key: string, message: string): void {
    this.end(key);
    void this.toasts.show(message);
  }

  /** The notice stays while another download runs. */
  private end(key: string): void {
    this.running.delete(key);
    if (!this.running.size) this.isShown = false;
  }
}

function reasonOf({ type, status }: HttpError, missing = 'Download failed!'): string {
  if (['401', '403'].includes(status)) return 'Authentication error! Please login again.';
  if (type === 'notFound') return missing;
  if (type === 'network') return 'Network error! Please check your connection.';
  return type === 'server' ? 'Server error! Please contact support or try again later.' : 'Download failed!';
}

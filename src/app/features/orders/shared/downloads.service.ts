import { inject, Injectable } from '@angular/core';
import { catchError, concatMap, EMPTY, Observable, of } from 'rxjs';
import { FileDownloadHelper } from '../../../core/files/file-download-helper';
import { HttpError } from '../../../core/http/http-error';
import { ApiResult, ResponseState } from '../../../core/response-state';
import { ToastHelper } from '../../../core/toast-helper';

/** A file that the server creates on request. */
export interface Download {
  key: string;
  /** Makes the server pack the file first. */
  packRequest?: Observable<unknown>;
  /** Message if `packRequest` fails. By default, it depends on the error. */
  packErrorText?: string;
  /** Responds with the URL of the file in `message`. */
  urlRequest: Observable<ApiResult>;
  toFileName: (url: string) => string;
  mimeType: string;
  notFoundText?: string;
}

export const ZIP_MIME_TYPE = 'application/zip';

/** Returns an empty text if the URL ends with a slash. */
export const fileNameOf = (url: string) => url.slice(url.lastIndexOf('/') + 1);

@Injectable()
export class Downloads {
  isNoticeOpen = false;
  private readonly running = new Set<string>();
  private readonly toasts = inject(ToastHelper);

  isRunning(key: string): boolean {
    return this.running.has(key);
  }

  /**
   * Downloads a file and opens the share sheet, or shows a message after an error. Shows a notice meanwhile. Does nothing if
   * a download with this key is running.
   */
  start({ key, packRequest, packErrorText, urlRequest, toFileName, mimeType, notFoundText }: Download): void {
    if (this.running.has(key)) return;
    this.running.add(key);
    this.isNoticeOpen = true;
    const handleError = <T>(message?: string) =>
      catchError<T, Observable<never>>((error: HttpError) => {
        error.isHandled = true;
        this.fail(key, message ?? downloadErrorText(error, notFoundText));
        return EMPTY;
      });
    (packRequest ?? of(null))
      .pipe(
        handleError<unknown>(packErrorText),
        concatMap(() => urlRequest),
        handleError<ApiResult>(),
      )
      .subscribe((response) => {
        if (response?.state !== ResponseState.Success) return this.fail(key, 'System error!');
        const url = response.message ?? '';
        void FileDownloadHelper.saveInBackground(url, toFileName(url), mimeType, this.toasts, () => this.finish(key));
      });
  }

  private fail(key: string, message: string): void {
    this.finish(key);
    void this.toasts.show(message);
  }

  /** Closes the notice after the last download. */
  private finish(key: string): void {
    this.running.delete(key);
    if (!this.running.size) this.isNoticeOpen = false;
  }
}

/** Returns the untranslated message for a failed download. */
function downloadErrorText({ type, status }: HttpError, notFoundText = 'Download failed!'): string {
  if (['401', '403'].includes(status)) return 'Authentication error! Please login again.';
  if (type === 'notFound') return notFoundText;
  if (type === 'network') return 'Network error! Please check your connection.';
  return type === 'server' ? 'Server error! Please contact support or try again later.' : 'Download failed!';
}

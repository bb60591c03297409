import { inject, Injectable, Injector } from '@angular/core';
import { map } from 'rxjs';
import { emptyResponseError } from './http/http-error';
import { translate, TranslateArgument } from './i18n/translate';
import { keepToastsOffButtons } from './toast-position';

export enum ToastDuration {
  Short,
  Long,
}

keepToastsOffButtons();

/** Shows toasts. The methods resolve when the toast is visible, not when it disappears. Messages are translated. */
@Injectable({ providedIn: 'root' })
export class ToastHelper {
  private readonly injector = inject(Injector);

  /** In milliseconds. */
  static getDuration(duration = ToastDuration.Short): number {
    return duration === ToastDuration.Long ? 3500 : 2000;
  }

  /** Shows a toast in the middle of the screen. */
  show(message: string, ...args: TranslateArgument[]): Promise<void> {
    return this.present('middle', translate(message, ...args));
  }

  /** Shows a toast in the middle of the screen, for longer. */
  showLong(message: string, ...args: TranslateArgument[]): Promise<void> {
    return this.present('middle', translate(message, ...args), { duration: ToastDuration.Long });
  }

  showBottom(message: string, ...args: TranslateArgument[]): Promise<void> {
    return this.present('bottom', translate(message, ...args));
  }

  /** Shows a toast at the bottom. */
  showColoured(color: 'warning' | 'danger', message: string, ...args: TranslateArgument[]): Promise<void> {
    return this.present('bottom', translate(message, ...args), { color });
  }

  /** Operator that turns an empty response (null) into an error and shows a toast. */
  rejectEmptyWithToast<T>() {
    return map((response: T | null | undefined): T => {
      if (response != null) return response;
      void this.show('System error!');
      throw emptyResponseError();
    });
  }

  /** Shows a toast. `message` is already translated. Its `<br>` tags become line breaks; other tags are shown as text. */
  private async present(
    position: 'middle' | 'bottom',
    message: string,
    { color, duration }: { color?: string; duration?: ToastDuration } = {},
  ): Promise<void> {
    // loaded later, because the first screens don't need it
    const { ToastController } = await import('@ionic/angular/toast-controller');
    const toast = await this.injector.get(ToastController).create({
      message: message.replace(/<br\s*\/?\s*>/gi, '\n'),
      position,
      color,
      duration: ToastHelper.getDuration(duration),
      mode: 'ios',
      cssClass: 'toast-center',
    });
    await toast.present();
  }
}

import { inject, Injectable, Injector } from '@angular/core';
import { map } from 'rxjs';
import { emptyResponseError } from './http/http-error';
import { translate, TranslateArgument } from './i18n/translate';
import { keepToastsOffButtons } from './toast-position';

export enum ToastDuration {
  Short,
  /** For a text that takes a while to read. */
  Long,
}

keepToastsOffButtons();

/** The app's one voice for short messages. It translates what it is told; a text of the shop stays as it came. */
@Injectable({ providedIn: 'root' })
export class ToastHelper {
  private readonly injector = inject(Injector);

  /** Milliseconds on the screen. */
  static getDuration(duration = ToastDuration.Short): number {
    return duration === ToastDuration.Long ? 3500 : 2000;
  }

  /** In the middle of the screen. */
  show(message: string, ...args: TranslateArgument[]): Promise<void> {
    return this.present('middle', translate(message, ...args));
  }

  showLong(message: string, ...args: TranslateArgument[]): Promise<void> {
    return this.present('middle', translate(message, ...args), { duration: ToastDuration.Long });
  }

  showBottom(message: string, ...args: TranslateArgument[]): Promise<void> {
    return this.present('bottom', translate(message, ...args));
  }

  /** At the bottom, in the colour of a warning or a failure. */
  showColoured(color: 'warning' | 'danger', message: string, ...args: TranslateArgument[]): Promise<void> {
    return this.present('bottom', translate(message, ...args), { color });
  }

  /** For a request behind a tap: an empty answer is a failure, of which nobody else would tell the customer. */
  rejectEmptyWithToast<T>() {
    return map((answer: T | null | undefined): T => {
      if (answer != null) return answer;
      void this.show('System error!');
      throw emptyResponseError();
    });
  }

  private async present(
    position: 'middle' | 'bottom',
    message: string,
    { color, duration }: { color?: string; duration?: ToastDuration } = {},
  ): Promise<void> {
    // the first screens come without it
    const { ToastController } = await import('@ionic/angular/toast-controller');
    const toast = await this.injector.get(ToastController).create({
      // a toast shows line breaks, not markup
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

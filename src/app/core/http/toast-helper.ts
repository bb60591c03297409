import { ToastController } from '@ionic/angular/toast-controller';

export enum ToastDuration {
  Short,
  Long,
}

type Dismissed = (data: unknown, role: string | undefined) => void;

/** The one way to show a short message. Callers pass the text already translated. */
export class ToastHelper {
  /** A toast in the middle of the screen. */
  static show(toasts: ToastController, message: string, duration?: ToastDuration, onDismiss?: Dismissed) {
    return this.present(toasts, message, 'middle', duration, onDismiss);
  }

  static showBottom(toasts: ToastController, message: string, duration?: ToastDuration, onDismiss?: Dismissed) {
    return this.present(toasts, message, 'bottom', duration, onDismiss);
  }

  /** At the bottom, in the colour of a warning or a failure. */
  static showColoured(toasts: ToastController, message: string, color: 'warning' | 'danger') {
    return this.present(toasts, message, 'bottom', ToastDuration.Short, undefined, color);
  }

  static getDuration(duration?: ToastDuration): number {
    return duration === ToastDuration.Long ? 3500 : 2000;
  }

  private static async present(
    toasts: ToastController,
    message: string,
    position: 'middle' | 'bottom',
    duration?: ToastDuration,
    onDismiss?: Dismissed,
    color?: string,
  ): Promise<void> {
    const toast = await toasts.create({
      message,
      position,
      color,
      duration: this.getDuration(duration),
      mode: 'ios',
      cssClass: 'toast-center',
    });
    await toast.present();
    if (!onDismiss) return;
    const { data, role } = await toast.onDidDismiss();
    onDismiss(data, role);
  }
}

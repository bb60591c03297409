import { inject, Injectable } from '@angular/core';
import { ToastHelper } from '../core/toast-helper';
import { IndexRest } from '../core/rest/index-rest';

/** What customers can do for points. */
export enum PointTaskType {
  AddToWishList = 4,
  AddToCart = 5,
  Share = 6,
}

/** Tells the shop that a customer has done something that may earn points. */
@Injectable({ providedIn: 'root' })
export class PointTasks {
  private readonly indexRest = inject(IndexRest);
  private readonly toasts = inject(ToastHelper);

  done(task: PointTaskType, points = 30): void {
    this.indexRest.increasedPointTask(task).subscribe({
      next: (answer) => {
        if (answer?.state !== 0) return;
        const message = 'The task has been completed and you have earned {0} points'.zvtranslate(points);
        void this.toasts.show(message);
      },
      error: () => undefined,
    });
  }
}

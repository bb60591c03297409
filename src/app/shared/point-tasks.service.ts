import { inject, Injectable } from '@angular/core';
import { IndexRest } from '../core/rest/index-rest';
import { ToastHelper } from '../core/toast-helper';
import { shareSheet } from '../platform/share';

/** The numbers are those of the server. */
export enum PointTaskType {
  BrowseSale = 1,
  BrowseNew = 2,
  Search = 3,
  AddToWishList = 4,
  AddToCart = 5,
  Share = 6,
  PlaceOrder = 7,
}

export const TASK_POINTS: Record<PointTaskType, number> = {
  [PointTaskType.BrowseSale]: 10,
  [PointTaskType.BrowseNew]: 10,
  [PointTaskType.Search]: 20,
  [PointTaskType.AddToWishList]: 30,
  [PointTaskType.AddToCart]: 30,
  [PointTaskType.Share]: 100,
  [PointTaskType.PlaceOrder]: 200,
};

@Injectable({ providedIn: 'root' })
export class PointTasks {
  private readonly indexRest = inject(IndexRest);
  private readonly toasts = inject(ToastHelper);

  /** Reports a finished task to the server. If it has earned points, a toast shows them. */
  reportDone(task: PointTaskType): void {
    this.indexRest.increasedPointTask(task).subscribe({
      next: (response) => {
        // state 0: the task has earned points
        if (response?.state !== 0) return;
        const message = 'The task has been completed and you have earned {0} points'.zvtranslate(TASK_POINTS[task]);
        void this.toasts.show(message);
      },
      error: () => undefined,
    });
  }

  /** Opens the share sheet. If the customer has shared something, reports the task and shows the earned points. */
  async shareAndReport(content: Parameters<typeof shareSheet.open>[0]): Promise<void> {
    try {
      await shareSheet.open(content);
    } catch {
      return;
    }
    this.reportDone(PointTaskType.Share);
  }
}

import { Component, inject, Input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { suppressErrorToast } from '../../../core/http/http-error';
import type { ModalController } from '../../../core/overlay-controllers';
import { PointTaskStatus } from '../../../core/records/discovery';
import { IndexRest } from '../../../core/rest/index-rest';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { TASK_POINTS } from '../../../shared/point-tasks.service';
import { openSheet } from '../../../shared/sheet';
import { POINT_TASKS, PointTask, taskTarget } from './point-task-list';

/** Opens the tasks that earn points. Resolves to true if the customer chooses to share a project. */
export const openPointTasks = (modals: ModalController, pointTask?: PointTaskStatus): Promise<boolean | undefined> =>
  openSheet(modals, PointsTaskModalComponent, { pointTask });

@Component({
  selector: 'app-points-task-modal',
  imports: [AppSharedModule],
  template: `
    <header>
      <h2>{{ 'Earn more points' | zvtranslate }}</h2>
      <button type="button" class="zv-tap" [attr.aria-label]="'close' | zvtranslate" (click)="modal.dismiss()">
        <zv-icon name="close" />
      </button>
    </header>
    <div class="ion-content-scroll-host">
      @for (task of tasks; track task.type) {
        @let isDone = !!pointTask?.[task.doneField];
        <button type="button" class="zv-task" [disabled]="isDone" (click)="startTask(task)">
          <span>
            <b>{{ task.text | zvtranslate }}</b>
            <span class="gain">
              <zv-icon name="star" />
              {{ 'points' | zvtranslate }} +{{ points[task.type] }}
            </span>
            @for (note of task.notes; track note) {
              <small>{{ note | zvtranslate }}</small>
            }
          </span>
          <span class="state">
            <zv-icon [name]="isDone ? 'checkmark-circle' : 'chevron-forward'" />
            {{ isDone ? '1 / 1' : '0 / 1' }}
          </span>
        </button>
      }
    </div>
  `,
  styles: `
    :host {
      max-height: 73vh;
    }
    header {
      display: flex;
      align-items: center;
      padding: 0 var(--zv-1) 0 var(--zv-4);
    }
    h2 {
      flex: 1;
      font: var(--zv-title);
    }
    .ion-content-scroll-host {
      padding-bottom: var(--zv-safe-area-bottom);
    }
  `,
})
export class PointsTaskModalComponent {
  /** If undefined, all tasks are shown as open. */
  @Input() pointTask?: PointTaskStatus;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  readonly tasks = POINT_TASKS;
  readonly points = TASK_POINTS;

  private readonly indexRest = inject(IndexRest);
  private readonly navCtrl = inject(NavController);

  /**
   * Closes the sheet, reports the start to the server if required, and opens the page for the task. To share a project,
   * the customer stays on the current page.
   */
  startTask({ type, mustReportStart }: PointTask): void {
    const target = taskTarget(type, this.pointTask);
    void this.modal.dismiss(target ? undefined : true);
    if (mustReportStart) this.indexRest.addPointTask(type).subscribe({ error: suppressErrorToast });
    if (target?.isRoot) void this.navCtrl.navigateRoot(target.path, { replaceUrl: target.path === '/cart' });
    else if (target) openPage(this.navCtrl, target.path, target.query, { replaceUrl: true });
  }
}

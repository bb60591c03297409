import { Component, inject, Input, OnDestroy, OnInit } from '@angular/core';
import { PointTasks } from '../point-tasks.service';

/** Countdown on a page that customers browse for points. They get no points if they leave early. */
@Component({
  selector: 'app-point-task',
  template: '{{ countDown }}S',
  styleUrl: './point-task.component.css',
  host: { role: 'timer' },
})
export class PointTaskComponent implements OnInit, OnDestroy {
  /** Has the `PointTaskType`, as text from the route, until the task ends. Read at each tick: a left page renders nothing. */
  @Input({ required: true }) page!: { pointType?: string };

  /** Remaining seconds. */
  countDown = 20;

  private readonly tasks = inject(PointTasks);
  private timer?: ReturnType<typeof setInterval>;

  ngOnInit(): void {
    this.timer = setInterval(() => this.tick(), 1000);
  }

  ngOnDestroy(): void {
    clearInterval(this.timer);
  }

  /** Counts down by a second. At the end, reports the task to the server and shows the earned points. */
  private tick(): void {
    const { pointType } = this.page;
    if (pointType && this.countDown > 0) return void this.countDown--;
    this.ngOnDestroy();
    if (pointType) this.tasks.reportDone(Number(pointType));
    this.page.pointType = undefined;
  }
}

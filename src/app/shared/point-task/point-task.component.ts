import { Component, EventEmitter, inject, Input, OnDestroy, OnInit, Output } from '@angular/core';
import { PointTasks } from '../point-tasks.service';

/** Countdown on a page that customers browse for points. They get no points if they leave early. */
@Component({
  selector: 'app-point-task',
  template: '{{ countDown }}S',
  styleUrl: './point-task.component.css',
  host: { role: 'timer' },
})
export class PointTaskComponent implements OnInit, OnDestroy {
  /** A `PointTaskType`, as text from the route. */
  @Input({ required: true }) pointType!: string;
  @Output() readonly done = new EventEmitter<void>();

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

  /** Counts down by a second. At the end, reports the task to the server, shows the earned points and emits `done`. */
  private tick(): void {
    if (this.countDown > 0) return void this.countDown--;
    this.tasks.reportDone(Number(this.pointType));
    this.ngOnDestroy();
    this.done.emit();
  }
}

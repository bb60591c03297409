import { Component, EventEmitter, inject, Input, OnDestroy, OnInit, Output } from '@angular/core';
import { PointTasks } from '../point-tasks.service';

/** Counts down while the customer looks at a page for points. The task ends with this element, without a reward. */
@Component({
  selector: 'app-point-task',
  template: '{{ countDown }}S',
  styleUrl: './point-task.component.css',
  host: { role: 'timer' },
})
export class PointTaskComponent implements OnInit, OnDestroy {
  /** The kind of task, as the route names it. */
  @Input({ required: true }) pointType!: string;
  @Output() readonly done = new EventEmitter<void>();

  countDown = 20;

  private readonly tasks = inject(PointTasks);
  private timer?: ReturnType<typeof setInterval>;

  ngOnInit(): void {
    this.timer = setInterval(() => this.tick(), 1000);
  }

  ngOnDestroy(): void {
    clearInterval(this.timer);
  }

  private tick(): void {
    if (this.countDown > 0) return void this.countDown--;
    this.tasks.reportDone(Number(this.pointType));
    this.ngOnDestroy();
    this.done.emit();
  }
}

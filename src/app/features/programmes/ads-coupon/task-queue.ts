import { Observable, take } from 'rxjs';

/** What a task does: the stream of its result, or nothing when there is nothing to wait for. */
type Observer<T> = () => Observable<T> | void;

/** One step of a `TaskQueue`. */
export class QueueTask<T = unknown> {
  constructor(
    readonly taskType: string,
    readonly observer: Observer<T>,
  ) {}

  subscriber?(result: T): void;

  /** Says who hears the result. */
  subscribe(subscriber: (result: T) => void): void {
    this.subscriber = subscriber;
  }
}

/** Runs tasks one after the other. One that fails halts all that follow. */
export class TaskQueue {
  readonly taskList: QueueTask[] = [];
  isStop = false;

  constructor(
    private readonly actionStart?: () => void,
    private readonly actionEnd?: () => void,
  ) {}

  add<T>(taskType: string, observer: Observer<T>): QueueTask<T> {
    const task = new QueueTask(taskType, observer);
    this.taskList.push(task as QueueTask);
    return task;
  }

  /** From the first task, or from the first one of a type. */
  start(taskType?: string): void {
    this.isStop = false;
    const first = taskType ? this.taskList.findIndex((task) => task.taskType === taskType) : 0;
    if (first < 0) return;
    this.actionStart?.();
    this.next(first);
  }

  next(index: number): void {
    const task = this.taskList[index];
    if (this.isStop || !task) {
      this.isStop = true;
      return this.actionEnd?.();
    }
    const result = task.observer();
    if (!result) return this.next(index + 1);
    result.pipe(take(1)).subscribe({
      next: (value) => task.subscriber?.(value),
      complete: () => this.next(index + 1),
      // whoever made the task knows what to do
      error: () => undefined,
    });
  }

  /** The task that runs is finished. */
  stop(): void {
    this.isStop = true;
  }
}

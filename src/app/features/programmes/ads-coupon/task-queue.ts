import { Observable, take } from 'rxjs';

/** Runs a task. Returns an observable of its result, or nothing if the next task can start at once. */
type TaskFunction<T> = () => Observable<T> | void;

export class QueueTask<T = unknown> {
  constructor(
    readonly taskType: string,
    /** Runs the task. Not an observer in the sense of RxJS. */
    readonly observer: TaskFunction<T>,
  ) {}

  subscriber?(result: T): void;

  /** Sets the only callback for the result. Unlike `subscribe()` in RxJS, doesn't run the task: the queue does. */
  subscribe(subscriber: (result: T) => void): void {
    this.subscriber = subscriber;
  }
}

export class TaskQueue {
  readonly taskList: QueueTask[] = [];
  /** Whether the queue was stopped or has finished. */
  isStop = false;

  constructor(
    /** Called before the first task. */
    private readonly actionStart?: () => void,
    /** Called after the last task, or when the queue was stopped. */
    private readonly actionEnd?: () => void,
  ) {}

  /**
   * Appends a task, which only runs after `start()`. To receive its result, call `subscribe()` of the returned task.
   * @param taskType name with which `start()` can begin at this task
   * @param observer runs the task
   */
  add<T>(taskType: string, observer: TaskFunction<T>): QueueTask<T> {
    const task = new QueueTask(taskType, observer);
    this.taskList.push(task as QueueTask);
    return task;
  }

  /**
   * Calls `actionStart` and runs all tasks. With `taskType`, starts at the first task of that type, or does nothing if there
   * is no such task.
   */
  start(taskType?: string): void {
    this.isStop = false;
    const first = taskType ? this.taskList.findIndex((task) => task.taskType === taskType) : 0;
    if (first < 0) return;
    this.actionStart?.();
    this.next(first);
  }

  /**
   * Runs the task with this index, then all that follow until one fails. Calls `actionEnd` at the end or when stopped, but
   * not after an error.
   */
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
      // the task handles its errors itself
      error: () => undefined,
    });
  }

  /** Stops after the running task. */
  stop(): void {
    this.isStop = true;
  }
}

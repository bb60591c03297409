import { of, Subject, throwError } from 'rxjs';
import { TaskQueue } from './task-queue';

it('runs its tasks in order, from the first or a given one, until one fails or the queue is stopped', () => {
  const log: unknown[] = [];
  const addToLog = (what: unknown) => () => void log.push(what);
  const queue = new TaskQueue(addToLog('start'), addToLog('end'));
  const slow = new Subject<number>();
  queue.add('slow', () => slow).subscribe((result) => log.push(result));
  queue.add('without a result', addToLog('at once'));
  const last = queue.add('last', () => of('late'));
  last.subscribe((result) => log.push(result));
  /** Returns the log since the last call. */
  const takeLog = () => log.splice(0);

  queue.start();
  expect(takeLog()).toEqual(['start']);
  slow.next(1);
  expect([takeLog(), queue.isStop]).toEqual([[1, 'at once', 'late', 'end'], true]);

  queue.start('last');
  expect(takeLog()).toEqual(['start', 'late', 'end']);
  queue.start('unknown');
  expect([takeLog(), queue.isStop]).toEqual([[], false]);

  queue.start();
  queue.stop();
  slow.next(2);
  expect(takeLog()).toEqual(['start', 2, 'end']);

  queue.taskList.splice(0, 1);
  queue.add('fails', () => throwError(() => 'no network'));
  queue.add('never', addToLog('never'));
  queue.start();
  expect([takeLog(), queue.isStop]).toEqual([['start', 'at once', 'late'], false]);
});

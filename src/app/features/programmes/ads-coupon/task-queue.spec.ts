import { of, Subject, throwError } from 'rxjs';
import { TaskQueue } from './task-queue';

it('runs one task after the other, from any of them, until one fails or it is stopped', () => {
  const told: unknown[] = [];
  const tell = (what: unknown) => () => void told.push(what);
  const queue = new TaskQueue(tell('start'), tell('end'));
  const slow = new Subject<number>();
  queue.add('slow', () => slow).subscribe((result) => told.push(result));
  queue.add('nothing to wait for', tell('at once'));
  const last = queue.add('last', () => of('late'));
  last.subscribe((result) => told.push(result));
  /** What has happened since the last question. */
  const news = () => told.splice(0);

  queue.start();
  expect(news()).toEqual(['start']);
  slow.next(1);
  expect([news(), queue.isStop]).toEqual([[1, 'at once', 'late', 'end'], true]);

  queue.start('last');
  expect(news()).toEqual(['start', 'late', 'end']);
  queue.start('unknown');
  expect([news(), queue.isStop]).toEqual([[], false]);

  queue.start();
  queue.stop();
  slow.next(2);
  expect(news()).toEqual(['start', 2, 'end']);

  queue.taskList.splice(0, 1);
  queue.add('fails', () => throwError(() => 'no line'));
  queue.add('never', tell('never'));
  queue.start();
  expect([news(), queue.isStop]).toEqual([['start', 'at once', 'late'], false]);
});

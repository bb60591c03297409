import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of, throwError } from 'rxjs';
import { Ticket } from '../../../core/records/ticket';
import { TicketRest } from '../../../core/rest/ticket-rest';
import { MessageListPage } from './message-list.page';

const ticket = (id: number, remark: string | null): Ticket => ({
  id,
  remark,
  subject: 'Beads',
  unReadReplayCount: 0,
  updateDate: '2026-03-05 09:12:00',
});

it('asks with what stands in its box, and shows what it gets as text', () => {
  const ticketList = vi.fn().mockReturnValue(of([ticket(1, '<b>Good news</b> &amp; more<br>Bye'), ticket(2, null)]));
  TestBed.configureTestingModule({
    providers: [provideIonicAngular(), { provide: TicketRest, useValue: { ticketList } }],
  });
  // only what it asks and gets
  TestBed.overrideComponent(MessageListPage, { set: { template: '', imports: [] } });
  const page = TestBed.createComponent(MessageListPage).componentInstance;
  const asked = () => ticketList.mock.lastCall!.slice(1);

  page.search();
  expect(asked()).toEqual([1, 0, 1, undefined]);
  expect(page.pager.rows.map(({ excerpt }) => excerpt)).toEqual(['Good news & more Bye', undefined]);
  page.wanted.subject = '';
  page.reload('refresh');
  expect(asked()).toEqual([1, 0, 1, '']);
  page.reset();
  expect(asked()).toEqual([1, 0, 1, undefined]);

  // an answer has moved the last one of a page to the next
  const tickets = (...ids: number[]) => of(ids.map((id) => ticket(id, null)));
  ticketList.mockReturnValueOnce(tickets(...Array(20).keys())).mockReturnValueOnce(tickets(19, 20));
  page.search();
  page.pager.next();
  expect(page.pager.rows).toHaveLength(21);

  // whatever else comes is no ticket
  ticketList.mockReturnValue(of({ state: 500 }));
  page.search();
  expect(page.pager.isEmpty).toBe(true);

  // nor do the tickets of before stand for what has been typed since
  ticketList.mockReturnValue(tickets(1));
  page.search();
  page.wanted.subject = 'jade';
  ticketList.mockReturnValue(throwError(() => ({})));
  page.reload('refresh');
  expect([page.pager.rows, !!page.pager.error]).toEqual([[], true]);
});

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

it('loads tickets with the text of the search field and shows their last message as plain text', () => {
  const ticketList = vi.fn().mockReturnValue(of([ticket(1, '<b>Good news</b> &amp; more<br>Bye'), ticket(2, null)]));
  TestBed.configureTestingModule({
    providers: [provideIonicAngular(), { provide: TicketRest, useValue: { ticketList } }],
  });
  // no template: only requests and rows are tested
  TestBed.overrideComponent(MessageListPage, { set: { template: '', imports: [] } });
  const page = TestBed.createComponent(MessageListPage).componentInstance;
  const lastQuery = () => ticketList.mock.lastCall!.slice(1);

  page.search();
  expect(lastQuery()).toEqual([1, 0, 1, undefined]);
  expect(page.pager.rows.map(({ lastMessage }) => lastMessage)).toEqual(['Good news & more Bye', undefined]);
  page.filter.subject = '';
  page.reload('refresh');
  expect(lastQuery()).toEqual([1, 0, 1, '']);
  page.reset();
  expect(lastQuery()).toEqual([1, 0, 1, undefined]);

  // a new reply has moved the last ticket of the first list page to the second one
  const tickets = (...ids: number[]) => of(ids.map((id) => ticket(id, null)));
  ticketList.mockReturnValueOnce(tickets(...Array(20).keys())).mockReturnValueOnce(tickets(19, 20));
  page.search();
  page.pager.next();
  expect(page.pager.rows).toHaveLength(21);

  // other responses than lists count as empty
  ticketList.mockReturnValue(of({ state: 500 }));
  page.search();
  expect(page.pager.isEmpty).toBe(true);

  // old tickets are removed when the search text has changed, even if the request fails
  ticketList.mockReturnValue(tickets(1));
  page.search();
  page.filter.subject = 'jade';
  ticketList.mockReturnValue(throwError(() => ({})));
  page.reload('refresh');
  expect([page.pager.rows, !!page.pager.error]).toEqual([[], true]);
});

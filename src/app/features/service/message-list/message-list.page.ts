import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { map } from 'rxjs';
import { plainText } from '../../../core/html';
import { Ticket } from '../../../core/records/ticket';
import { TicketRest } from '../../../core/rest/ticket-rest';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { FloatingButtonsComponent } from '../../../shared/floating-buttons/floating-buttons.component';
import { PageButtonsDirective } from '../../../shared/floating-buttons/page-buttons.directive';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { byId, ListPager, readPage } from '../../../shared/list-pager';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { LoadReason } from '../../../shared/stale-data-policy';
import { categoryName, selectCategory } from '../shared/ticket-categories';

interface TicketFilter {
  /** 0 for all categories. */
  categoryId: number;
  /** Text that the subject of a ticket must contain. */
  subject?: string;
}

/** Value of the parameter `isCurrent`, always 1. */
const CURRENT = 1;

const ALL_CATEGORIES = 'All Categories';

/** The customer's tickets. */
@Component({
  selector: 'app-message-list',
  imports: [
    ...PAGE_IMPORTS,
    FloatingButtonsComponent,
    IonRefresher,
    IonRefresherContent,
    ListFootComponent,
    PageButtonsDirective,
  ],
  templateUrl: './message-list.page.html',
  styleUrl: './message-list.page.css',
})
export class MessageListPage extends BasePage {
  filter: TicketFilter = { categoryId: 0 };
  readonly pager = new ListPager((page, query: TicketFilter) => this.loadPage(page, query), byId, this.filter);
  private readonly ticketRest = inject(TicketRest);

  constructor() {
    super();
    this.onSessionChange(() => this.search());
  }

  get currentCategoryName(): string {
    return categoryName(this.filter.categoryId, ALL_CATEGORIES);
  }

  ionViewWillEnter(): void {
    this.reload('refresh');
  }

  /**
   * Reloads the list with the current filter. If the search text has changed, removes the old tickets at once.
   * @param reason decides whether the old tickets may stay otherwise: see `LoadReason`
   * @param pull event of the refresher, completed at the end
   */
  reload(reason: LoadReason, pull?: Event): void {
    const isSame = this.filter.subject === this.pager.query.subject;
    this.pager.query = { ...this.filter };
    this.pager.reload(isSame ? reason : 'first-load', pull);
  }

  /** Removes the old tickets, and loads those that match the filter. */
  search(): void {
    this.pager.updateQuery({ subject: undefined, ...this.filter });
  }

  reset(): void {
    this.filter = { categoryId: 0 };
    this.search();
  }

  /** Lets the customer select a category, and filters the tickets by it. */
  async openCategorySelect(): Promise<void> {
    const selected = await selectCategory(this.modalCtrl, this.filter.categoryId, ALL_CATEGORIES);
    if (selected === undefined) return;
    this.filter.categoryId = selected;
    this.search();
  }

  openTicket({ id }: Ticket): void {
    openPage(this.navCtrl, '/message-detail', { ticketId: id });
  }

  toNewTicket(): void {
    this.pager.markOutdated();
    openPage(this.navCtrl, '/send-message-detail');
  }

  /** Loads a list page, with each ticket's last message as plain text. */
  private loadPage(page: number, { categoryId, subject }: TicketFilter) {
    return this.ticketRest.ticketList(this.clientInfo.customerId, page, categoryId, CURRENT, subject).pipe(
      map((response) => readPage.fromRows(Array.isArray(response) ? response : [])),
      map(({ rows, ...rest }) => ({ ...rest, rows: rows.map(withLastMessage) })),
    );
  }
}

/** Adds the last message as plain text. As HTML, it can't be shortened without cutting through tags. */
const withLastMessage = (ticket: Ticket) => ({
  ...ticket,
  lastMessage: ticket.remark == null ? undefined : plainText(ticket.remark.replace(/<br\s*\/?>/gi, ' ')),
});

/** Routes of the page. */
export const MessageListPageModule: Routes = [{ path: '', component: MessageListPage }];

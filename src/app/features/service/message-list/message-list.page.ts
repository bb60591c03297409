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
import { IdPager } from '../../../shared/id-pager';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { readPage } from '../../../shared/list-pager';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { LoadReason } from '../../../shared/stale-data-policy';
import { categoryName, chooseCategory } from '../shared/ticket-categories';

/** Which tickets the list shows; without a subject it shows all. */
interface Wanted {
  categoryId: number;
  subject?: string;
}

/** The same for every request. */
const CURRENT = 1;

const ALL = 'All Categories';

/** The customer's conversations with the shop's service. */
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
  wanted: Wanted = { categoryId: 0 };
  readonly pager = new IdPager((page, asked: Wanted) => this.load(page, asked), this.wanted);
  private readonly ticketRest = inject(TicketRest);

  constructor() {
    super();
    this.onSessionChange(() => this.search());
  }

  get currentCategoryName(): string {
    return categoryName(this.wanted.categoryId, ALL);
  }

  /** Tickets have been read or written meanwhile. */
  ionViewWillEnter(): void {
    this.reload('refresh');
  }

  /** What is typed counts from the next load, whatever starts it. */
  reload(why: LoadReason, pull?: Event): void {
    const isSame = this.wanted.subject === this.pager.query.subject;
    this.pager.query = { ...this.wanted };
    this.pager.reload(isSame ? why : 'replace', pull);
  }

  search(): void {
    this.pager.updateQuery({ subject: undefined, ...this.wanted });
  }

  reset(): void {
    this.wanted = { categoryId: 0 };
    this.search();
  }

  async openCategorySelect(): Promise<void> {
    const chosen = await chooseCategory(this.modalCtrl, this.wanted.categoryId, ALL);
    if (chosen === undefined) return;
    this.wanted.categoryId = chosen;
    this.search();
  }

  open({ id }: Ticket): void {
    openPage(this.navCtrl, '/message-detail', { ticketId: id });
  }

  toNewTicket(): void {
    this.pager.dropIfReloadFails();
    openPage(this.navCtrl, '/send-message-detail');
  }

  private load(page: number, { categoryId, subject }: Wanted) {
    return this.ticketRest.ticketList(this.clientInfo.customerId, page, categoryId, CURRENT, subject).pipe(
      map((answer) => readPage.fromRows(Array.isArray(answer) ? answer : [])),
      map(({ rows, ...rest }) => ({ ...rest, rows: rows.map(withExcerpt) })),
    );
  }
}

/** The last message is markup: cut as such it would end within a tag. */
const withExcerpt = (ticket: Ticket) => ({
  ...ticket,
  excerpt: ticket.remark == null ? undefined : plainText(ticket.remark.replace(/<br\s*\/?>/gi, ' ')),
});

export const MessageListPageModule: Routes = [{ path: '', component: MessageListPage }];

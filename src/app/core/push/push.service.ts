import { inject, Injectable, NgZone } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { isNative, platformName } from '../../platform/device';
import { push } from '../../platform/push';
import { Overlays } from '../overlays';
import { CustomerRest } from '../rest/customer-rest';
import { IndexRest } from '../rest/index-rest';
import { SearchCond } from '../search/search-cond';
import { ClientInfo } from '../session/client-info';
import { SessionWatcher } from '../session/session-watcher.service';
import { settings } from '../settings';
import { sendReport } from '../tracking/send-report';
import { isAppRoute, openPage } from '../util/open-page';
import { createSamePageCheck } from '../util/same-page-check';

interface Message {
  messageId?: string;
  /** A web address of the shop, or a page of the app. */
  link?: string;
}

/** An iPhone may hold the message further in. */
interface Payload extends Message {
  aps?: { 'url-args'?: Message[] };
}

@Injectable({ providedIn: 'root' })
export class PushService {
  private readonly customerRest = inject(CustomerRest);
  private readonly indexRest = inject(IndexRest);
  private readonly overlays = inject(Overlays);
  private readonly zone = inject(NgZone);
  private page!: { navCtrl: NavController };
  private listening?: Promise<void>;

  constructor() {
    // messages go to whoever holds the phone now, in their language
    inject(SessionWatcher).changed$.subscribe(() => this.saveToken());
  }

  /** Hears from the start: a tap on a message may have opened the app, and whoever is slow to follow it leads her away. */
  async startListening(page: { navCtrl: NavController }): Promise<void> {
    this.page = page;
    if (isNative()) await (this.listening ??= this.listen());
  }

  /** Called at each start of the home page; tapped messages open from the page that came last. */
  async init(page: { navCtrl: NavController }): Promise<void> {
    if (!isNative()) return;
    try {
      await this.startListening(page);
      if (!(await push.requestPermission())) return console.warn('[Push] permission denied');
      await push.register();
    } catch (error) {
      this.fail(error);
    }
  }

  /** The phone calls from outside of Angular, where no screen follows. */
  private listen(): Promise<void> {
    return push.listen({
      onToken: (token) => this.zone.run(() => this.takeToken(token)),
      onError: (error) => this.fail(error),
      onTap: (data) => this.zone.run(() => this.open((data ?? {}) as Payload)),
    });
  }

  private fail(error: unknown): void {
    console.error('[Push] registration error', error);
  }

  private takeToken(token: string): void {
    if (!token) return;
    ClientInfo.instance.appToken = token;
    this.saveToken();
    console.log('[Push] token registered');
  }

  private saveToken(): void {
    const info = ClientInfo.instance;
    if (info.appToken) sendReport(this.customerRest.saveToken(info.getCartCustomerId(), info.appToken, this.platform));
  }

  private open({ aps, ...message }: Payload): void {
    const { messageId, link } = { ...aps?.['url-args']?.[0], ...message };
    if (messageId) {
      sendReport(this.customerRest.receiveMessage(messageId, ClientInfo.instance.appToken, this.platform));
    }
    if (link?.includes(settings.webDomain)) this.openWebAddress(link);
    else if (isAppRoute(link)) void this.show(() => openPage(this.page.navCtrl, link));
  }

  private openWebAddress(address: string): void {
    const isHere = createSamePageCheck();
    this.indexRest.urlParse(address).subscribe({
      next: (answer) => {
        // the start itself has led home meanwhile
        if (!isHere() && location.pathname !== '/tabs/home') return;
        void this.show(() => SearchCond.toCondPage(this.page, answer?.data));
      },
      // the customer stays where they are
      error: () => undefined,
    });
  }

  /** Nothing may lie over what the message leads to. */
  private async show(open: () => void): Promise<void> {
    await this.overlays.closeAll();
    open();
  }

  private get platform(): 'ios' | 'android' {
    return platformName() === 'ios' ? 'ios' : 'android';
  }
}

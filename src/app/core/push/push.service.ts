import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ReplaySubject, switchMap, take } from 'rxjs';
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
  /** URL of the shop's web site, or route of the app. */
  link?: string;
}

/** On iOS, the message may be nested in `aps`. */
interface Payload extends Message {
  aps?: { 'url-args'?: Message[] };
}

@Injectable({ providedIn: 'root' })
export class PushService {
  readonly navCtrl = inject(NavController);

  private readonly customerRest = inject(CustomerRest);
  private readonly indexRest = inject(IndexRest);
  private readonly overlays = inject(Overlays);
  private listenersAdded?: Promise<void>;
  /** Emits the phone's token. It arrives after the customer is known. */
  private readonly token$ = new ReplaySubject<string>(1);

  constructor() {
    // the server must send messages to the new customer, in the new language
    inject(SessionWatcher).changed$.subscribe(() => this.saveToken());
  }

  /**
   * Adds the listener for tapped messages, except in a browser. Call it early: if a tapped message has started the app, the
   * linked page must not open late.
   */
  async startListening(): Promise<void> {
    if (isNative()) await (this.listenersAdded ??= this.listen());
  }

  /** Asks for permission and requests a token for push messages, except in a browser. */
  async init(): Promise<void> {
    if (!isNative()) return;
    try {
      await this.startListening();
      if (!(await push.requestPermission())) return console.warn('[Push] permission denied');
      await push.register();
    } catch (error) {
      this.logError(error);
    }
  }

  private listen(): Promise<void> {
    return push.listen({
      onToken: (token) => this.onToken(token),
      onError: (error) => this.logError(error),
      onTap: (data) => this.onTap((data ?? {}) as Payload),
    });
  }

  private logError(error: unknown): void {
    console.error('[Push] registration error', error);
  }

  /** Keeps the token in `ClientInfo` and sends it to the server. */
  private onToken(token: string): void {
    if (!token) return;
    ClientInfo.instance.appToken = token;
    this.saveToken();
    this.token$.next(token);
    console.log('[Push] token registered');
  }

  private saveToken(): void {
    const info = ClientInfo.instance;
    if (info.appToken) sendReport(this.customerRest.saveToken(info.getCartCustomerId(), info.appToken, this.platform));
  }

  /** Reports the tap to the server. If the message has a link, closes all overlays and opens the linked page. */
  private onTap({ aps, ...message }: Payload): void {
    const { messageId, link } = { ...aps?.['url-args']?.[0], ...message };
    if (messageId) {
      // a tap that starts the app comes before the token and the customer are known
      const request = this.token$.pipe(
        take(1),
        switchMap((token) => this.customerRest.receiveMessage(messageId, token, this.platform)),
      );
      sendReport(request);
    }
    if (link?.includes(settings.webDomain)) this.openWebUrl(link);
    else if (isAppRoute(link)) void this.closeOverlaysAndOpen(() => openPage(this.navCtrl, link));
  }

  /**
   * Asks the server which page of the app matches a URL of the web site. Closes all overlays and opens that page, or the home
   * tab if there is none, unless the customer has opened another page meanwhile. After an error, only a toast appears.
   */
  private openWebUrl(url: string): void {
    const isHere = createSamePageCheck();
    this.indexRest.urlParse(url).subscribe({
      next: (response) => {
        // the start of the app may have opened the home tab meanwhile
        if (!isHere() && location.pathname !== '/tabs/home') return;
        void this.closeOverlaysAndOpen(() => SearchCond.toCondPage(this, response?.data));
      },
      error: () => undefined,
    });
  }

  private async closeOverlaysAndOpen(open: () => void): Promise<void> {
    await this.overlays.closeAll();
    open();
  }

  private get platform(): 'ios' | 'android' {
    return platformName() === 'ios' ? 'ios' : 'android';
  }
}

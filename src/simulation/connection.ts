import { HttpBackend, HttpErrorResponse, HttpEvent, HttpRequest, HttpResponse } from '@angular/common/http';
import { Observable } from 'rxjs';
import { ClientInfo } from '../app/core/session/client-info';
import { Random } from './random';
import { Server } from './server';

/** What happens to one request, in milliseconds after it was sent. One of several times is picked. */
interface Delivery {
  /** When the server handles the request. Absent if it never does. */
  handledAt?: number[];
  /** When the app gets the response. Absent if the request hangs until the app gives up. */
  respondsAt?: number[];
  /** HTTP status of the response, 200 by default. 0 stands for a broken connection. */
  status?: number;
  isEmpty?: boolean;
}

/** After this time the server has ended its work on any request. The app relies on 90 seconds. */
const MAX_SERVER_TIME_MS = 85_000;
const LATE = [1000, 5000, 20_000, 60_000, MAX_SERVER_TIME_MS];

const IN_TIME: Delivery = { handledAt: [20, 100, 300], respondsAt: [310, 400, 600] };

/** What can go wrong with a request. */
export const TROUBLES: Record<string, Delivery> = {
  'is slow': { handledAt: [50, 2000], respondsAt: [2500, 5000, 15_000] },
  'is not sent': { respondsAt: [50], status: 0 },
  'is not done, and hangs': {},
  'is not done, status 500': { respondsAt: [200], status: 500 },
  'is not done, status 504': { respondsAt: [900], status: 504 },
  'is not done, with an empty response': { respondsAt: [200], isEmpty: true },
  'is refused': { respondsAt: [200], status: 403 },
  'is done, and hangs': { handledAt: [100] },
  'is done, status 500': { handledAt: [100], respondsAt: [200], status: 500 },
  'is done, with an empty response': { handledAt: [100], respondsAt: [200], isEmpty: true },
  'is done, the response is lost': { handledAt: [100], respondsAt: [300], status: 0 },
  'is done late, the response is lost': { handledAt: LATE, respondsAt: [300], status: 0 },
  'is done late, status 504': { handledAt: LATE, respondsAt: [900], status: 504 },
};

/** The connection between the app and the server, in place of the browser's. */
export class Connection extends HttpBackend {
  /** Returns what goes wrong with a request to an endpoint: a key of `TROUBLES`, or nothing. */
  troubleOf: (endpoint: string) => string | undefined = () => undefined;
  /** Whether the app still runs. Responses to an app that has ended are dropped. */
  isOpen = true;
  /** When the server made the last response that arrived, by endpoint. */
  readonly knownAt: Record<string, number> = {};
  /** `knownAt` when the request was sent that the server handled last. */
  knownAtOrder: Record<string, number> = {};
  /** Customers whose orders are on their way to the server. */
  readonly pendingOrders: (number | undefined)[] = [];

  constructor(
    private readonly server: Server,
    private readonly random: Random,
    private readonly log: (line: string) => void,
  ) {
    super();
  }

  override handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    return new Observable((observer) => {
      const endpoint = /^\w+\/\w+/.exec(request.url)![0];
      const { handledAt, respondsAt, status = 200, isEmpty } = this.deliver(endpoint);
      const sentAt = Date.now();
      const knownWhenSent = { ...this.knownAt };
      let response: unknown;
      let madeAt = 0;
      if (handledAt !== undefined) {
        const customerId = endpoint === 'checkout/createOrder' ? ClientInfo.instance.customerId : undefined;
        this.pendingOrders.push(customerId);
        // happens even if the app no longer waits for the response
        setTimeout(() => {
          this.pendingOrders.splice(this.pendingOrders.indexOf(customerId), 1);
          madeAt = Date.now();
          this.knownAtOrder = knownWhenSent;
          const isClear = respondsAt !== undefined && status === 200 && !isEmpty;
          this.server.countsUntil = isClear ? Infinity : sentAt + MAX_SERVER_TIME_MS;
          response = structuredClone(this.server.respond(endpoint, request));
        }, this.random(handledAt));
      }
      if (respondsAt === undefined) return;
      const timer = setTimeout(() => {
        if (!this.isOpen) return;
        if (status !== 200) return observer.error(new HttpErrorResponse({ status, url: request.url }));
        this.knownAt[endpoint] = madeAt;
        observer.next(new HttpResponse({ status, body: isEmpty ? null : response }));
        observer.complete();
      }, this.random(respondsAt));
      return () => clearTimeout(timer);
    });
  }

  private deliver(endpoint: string): Delivery {
    if (!ClientInfo.instance.isLogin()) return { respondsAt: [100], status: 401 };
    const trouble = this.troubleOf(endpoint);
    if (!trouble) return IN_TIME;
    this.log(`   ${endpoint} ${trouble}`);
    return TROUBLES[trouble];
  }
}

import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { test as base } from './journey';
import { installBridge, type Options } from './phone-bridge';
import { methodsOf } from './phone-methods';

/** A phone under the whole app: it answers native calls, records them and raises the phone's events. */
export class Phone {
  /** Every call so far. */
  readonly calls: { method: string; options: Options }[] = [];
  /** Files by their path, what the share sheet was given of them, and what the secure storage holds. */
  readonly disk = new Map<string, Buffer>();
  readonly shared: Buffer[] = [];
  readonly secrets = new Map<string, string>();
  /** What the customer has answered, or will answer, when the app asks whether it may. */
  readonly permissions = { camera: 'granted', photos: 'granted', publicStorage: 'granted' };
  /** A web page lies above the app. */
  isBrowserOpen = false;
  private taps = 0;
  /** What the camera sees and the library holds. */
  photo = readFileSync('local-shop/data/pictures/agate-slice.webp');
  /** Who is signed in at each network. */
  readonly socialProfiles: Record<string, object> = {
    google: { id: '1098', name: 'Nora Berg', email: 'nora.berg@example.com' },
    facebook: { userID: '5530417', name: 'Nora Berg', email: 'nora.berg@example.com' },
  };
  /** A journey may replace a method, so that a sheet is closed, or a window doesn't open. */
  readonly methods = methodsOf(this);

  constructor(private readonly page: Page) {}

  /** The options of each call of a method, in order. */
  callOptions(method: string): Options[] {
    return this.calls.filter((call) => call.method === method).map(({ options }) => options);
  }

  /** Raises an event such as "App.appUrlOpen"; like a phone it keeps the event until the app listens. */
  async raise(event: string, data: unknown = {}): Promise<void> {
    // whoever closes the window, or follows a link into the app, has it in front again
    if (event === 'InAppBrowser.browserClosed' || event === 'App.appUrlOpen') {
      this.isBrowserOpen = false;
      await this.raise('App.appStateChange', { isActive: true });
    }
    await this.page.evaluate(([name, detail]) => window.phone.raise(name, detail), [event, data] as const);
  }

  /** The customer taps a message of the shop. Each has a number of its own, and an Android phone may tell of the tap again. */
  async tapPushMessage(data: object, id = `0:${++this.taps}`): Promise<void> {
    const notification = { id, data };
    await this.raise('PushNotifications.pushNotificationActionPerformed', { actionId: 'tap', notification });
  }

  /** A finger moves from the edge over the whole screen, as one goes back on an iPhone. */
  async swipeBack(): Promise<void> {
    const session = await this.page.context().newCDPSession(this.page);
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...x: number[]) =>
      session.send('Input.dispatchTouchEvent', { type, touchPoints: x.map((x) => ({ x, y: 400 })) });
    await touch('touchStart', 5);
    for (let x = 20; x < 340; x += 20) await touch('touchMove', x);
    await touch('touchEnd');
  }

  /** A moment after its start the app hears the button. */
  async pressBack(): Promise<void> {
    await this.page.waitForFunction(() => window.phone.hasBackListener);
    await this.page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  }

  /** Puts the phone under every page that opens from now on. */
  async connect(): Promise<void> {
    await this.page.exposeFunction('callPhone', (method: string, options: Options) => {
      this.calls.push({ method, options });
      return this.methods[method](options);
    });
    await this.page.addInitScript(installBridge, Object.keys(this.methods));
  }
}

/** Every journey that takes its `test` from here runs on a phone. */
export const test = base.extend<{ phone: Phone }>({
  phone: [
    async ({ page }, use) => {
      const phone = new Phone(page);
      await phone.connect();
      await use(phone);
    },
    { auto: true },
  ],
});

export { expect } from './journey';

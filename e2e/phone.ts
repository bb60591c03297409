import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { test as base } from './journey';
import { installBridge, type Options } from './phone-bridge';
import { methodsOf } from './phone-methods';

/** Simulates the native side of a phone: runs and records the calls of plugin methods, and raises the phone's events. */
export class Phone {
  /** All calls of plugin methods, in order. */
  readonly calls: { method: string; options: Options }[] = [];
  /** Contents of the files, by path. */
  readonly files = new Map<string, Buffer>();
  /** Contents of the files that were passed to the share sheet. */
  readonly sharedFiles: Buffer[] = [];
  readonly secureStorage = new Map<string, string>();
  /** The customer's response to each permission request: 'granted' or 'denied'. */
  readonly permissions = { camera: 'granted', photos: 'granted', publicStorage: 'granted' };
  /** Whether an in-app browser window covers the app. */
  isBrowserOpen = false;
  private taps = 0;
  /** The picture that the camera takes, and the only one in the photo library. */
  photo = readFileSync('local-shop/data/pictures/agate-slice.webp');
  /** The profile that each social network returns after a sign-in. */
  readonly socialProfiles: Record<string, object> = {
    google: { id: '1098', name: 'Nora Berg', email: 'nora.berg@example.com' },
    facebook: { userID: '5530417', name: 'Nora Berg', email: 'nora.berg@example.com' },
  };
  /** The plugin methods. A test may replace one, for example to let a window fail to open. */
  readonly methods = methodsOf(this);

  constructor(private readonly page: Page) {}

  /** Returns the options of each call of a method, in order. */
  callOptions(method: string): Options[] {
    return this.calls.filter((call) => call.method === method).map(({ options }) => options);
  }

  /** Raises an event such as "App.appUrlOpen". As on a phone, the event waits until the app has a listener for it. */
  async raise(event: string, data: unknown = {}): Promise<void> {
    // closing the browser window or following a link into the app brings the app to the foreground
    if (event === 'InAppBrowser.browserClosed' || event === 'App.appUrlOpen') {
      this.isBrowserOpen = false;
      await this.raise('App.appStateChange', { isActive: true });
    }
    await this.page.evaluate(([name, detail]) => window.phone.raise(name, detail), [event, data] as const);
  }

  /** Simulates a tap on a push message. Pass the same `id` again to simulate an Android phone that reports a tap twice. */
  async tapPushMessage(data: object, id = `0:${++this.taps}`): Promise<void> {
    const notification = { id, data };
    await this.raise('PushNotifications.pushNotificationActionPerformed', { actionId: 'tap', notification });
  }

  /** Swipes from the left edge across the screen, the gesture for going back on an iPhone. Swiping back cancels it. */
  async swipeBack({ isCancelled = false } = {}): Promise<void> {
    const session = await this.page.context().newCDPSession(this.page);
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...x: number[]) =>
      session.send('Input.dispatchTouchEvent', { type, touchPoints: x.map((x) => ({ x, y: 400 })) });
    await touch('touchStart', 5);
    for (let x = 20; x < 340; x += 20) await touch('touchMove', x);
    if (isCancelled) for (let x = 320; x > 0; x -= 20) await touch('touchMove', x);
    await touch('touchEnd');
  }

  /** Presses the back button of an Android phone, once the app listens for it. */
  async pressBack(): Promise<void> {
    await this.page.waitForFunction(() => window.phone.hasBackListener);
    await this.page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  }

  /** Installs the simulated phone in each page that is loaded from now on. */
  async installInPages(): Promise<void> {
    await this.page.exposeFunction('callPhone', (method: string, options: Options) => {
      this.calls.push({ method, options });
      return this.methods[method](options);
    });
    await this.page.addInitScript(installBridge, Object.keys(this.methods));
  }
}

/** Runs the app on the simulated phone. The `test` of `journey.ts` runs it in a plain browser. */
export const test = base.extend<{ phone: Phone }>({
  phone: [
    async ({ page }, use) => {
      const phone = new Phone(page);
      await phone.installInPages();
      await use(phone);
    },
    { auto: true },
  ],
});

export { expect } from './journey';

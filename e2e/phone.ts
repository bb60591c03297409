import { readFileSync } from 'node:fs';
import { basename } from 'node:path';
import type { Page } from '@playwright/test';
import { test as base } from './journey';

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each native method takes options of its own
type Options = any;

/** What the phone's side of each plugin does. A plugin without a line here runs in its browser form. */
type Methods = Record<string, (options: Options) => unknown>;

const done = () => undefined;

function methodsOf(phone: Phone): Methods {
  const { files, secrets } = phone;
  const granted = { camera: 'granted', photos: 'granted' };
  const photo = () => phone.photo.toString('base64');
  const addressOf = ({ path, directory }: Options) => (directory ? `file:///${directory.toLowerCase()}/${path}` : path);
  const read = (address: string) => {
    const file = files.get(address);
    if (!file) throw new Error(`File does not exist: ${address}`);
    return file;
  };
  // a journey may end before the app listens
  const raise = (event: string, data?: unknown) => void phone.raise(event, data).catch(done);
  return {
    'App.getInfo': () => ({ name: 'Zorvani', id: 'test.zorvani.phone', build: '7', version: '3.2.1' }),
    'App.minimizeApp': done,
    'Device.getInfo': () => ({
      model: 'Testphone 7',
      platform: 'android',
      operatingSystem: 'android',
      osVersion: '15',
    }),

    'Camera.checkPermissions': () => granted,
    'Camera.requestPermissions': () => granted,
    'Camera.getPhoto': () => ({ base64String: photo(), format: 'webp', saved: false }),
    'Camera.pickImages': () => ({ photos: [{ webPath: `data:image/webp;base64,${photo()}`, format: 'webp' }] }),
    'CameraPreview.start': done,
    'CameraPreview.stop': done,
    'CameraPreview.capture': () => ({ value: photo() }),
    'CameraPreview.flip': done,
    'CameraPreview.getSupportedFlashModes': () => ({ result: ['off', 'on', 'auto'] }),
    'CameraPreview.setFlashMode': done,

    'Filesystem.getUri': (options) => ({ uri: addressOf(options) }),
    'Filesystem.readFile': (options) => ({ data: read(addressOf(options)).toString('base64') }),
    'Filesystem.writeFile': (options) => {
      files.set(addressOf(options), Buffer.from(options.data, 'base64'));
      return { uri: addressOf(options) };
    },
    'Filesystem.copy': ({ from, to, directory, toDirectory }) => {
      const uri = addressOf({ path: to, directory: toDirectory });
      files.set(uri, read(addressOf({ path: from, directory })));
      return { uri };
    },
    'FileTransfer.uploadFile': async ({ url, path, headers }) => {
      const body = new FormData();
      body.append('file', new File([new Uint8Array(read(path))], basename(path)));
      const answer = await answered(url, { method: 'POST', headers, body });
      return { responseCode: String(answer.status), response: await answer.text() };
    },
    'FileTransfer.downloadFile': async ({ url, path, headers }) => {
      const answer = await answered(url, { headers });
      files.set(path, Buffer.from(await answer.arrayBuffer()));
      return { path };
    },
    'Share.share': () => ({ activityType: 'test.mail' }),

    'PushNotifications.requestPermissions': () => ({ receive: 'granted' }),
    'PushNotifications.register': () => raise('PushNotifications.registration', { value: 'push-token' }),

    'InAppBrowser.openInWebView': done,
    'InAppBrowser.openInSystemBrowser': done,
    'InAppBrowser.openInExternalBrowser': done,
    'InAppBrowser.close': () => raise('InAppBrowser.browserClosed'),

    'SocialLogin.initialize': done,
    'SocialLogin.login': ({ provider }) => ({ provider, result: { profile: phone.socialProfiles[provider] } }),

    'SecureStoragePlugin.get': ({ key }) => {
      if (!secrets.has(key)) throw new Error('Item with given key does not exist');
      return { value: secrets.get(key) };
    },
    'SecureStoragePlugin.set': ({ key, value }) => ({ value: !!secrets.set(key, value) }),
    'SecureStoragePlugin.remove': ({ key }) => ({ value: secrets.delete(key) }),
    'SecureStoragePlugin.clear': () => {
      secrets.clear();
      return { value: true };
    },

    'StatusBar.setBackgroundColor': done,
    'StatusBar.setOverlaysWebView': done,
    'StatusBar.setStyle': done,
    'Keyboard.getResizeMode': () => ({ mode: 'native' }),
    'FirebaseAnalytics.logEvent': done,
    'FirebaseAnalytics.setConsent': done,
    'FirebaseAnalytics.setCurrentScreen': done,
    'FirebaseAnalytics.setEnabled': done,
    'FirebaseAnalytics.setUserId': done,
    'FirebaseAnalytics.setUserProperty': done,
  };
}

async function answered(address: string, request: RequestInit): Promise<Response> {
  const answer = await fetch(address, request);
  if (!answer.ok) throw new Error(`HTTP error: ${answer.status}`);
  return answer;
}

/** A phone under the whole app: it answers native calls, records them and raises the phone's events. */
export class Phone {
  /** Every call so far. */
  readonly calls: { method: string; options: Options }[] = [];
  /** Files by their address, and what the secure storage holds. */
  readonly files = new Map<string, Buffer>();
  readonly secrets = new Map<string, string>();
  /** What the camera sees and the library holds. */
  photo = readFileSync('local-shop/data/pictures/agate-slice.webp');
  /** Who is signed in at each network. */
  readonly socialProfiles: Record<string, object> = {
    google: { id: '1098', name: 'Nora Berg', email: 'nora.berg@example.com' },
    facebook: { userID: '5530417', name: 'Nora Berg', email: 'nora.berg@example.com' },
  };
  /** A journey may replace a method, so that a permission is refused or a sheet is closed. */
  readonly methods = methodsOf(this);

  constructor(private readonly page: Page) {}

  /** The options of each call of a method, in order. */
  asked(method: string): Options[] {
    return this.calls.filter((call) => call.method === method).map(({ options }) => options);
  }

  /** Raises an event such as "App.appUrlOpen"; like a phone it keeps the event until the app listens. */
  async raise(event: string, data: unknown = {}): Promise<void> {
    await this.page.waitForFunction((name) => window.phone.hears(name), event);
    await this.page.evaluate(([name, detail]) => window.phone.raise(name, detail), [event, data] as const);
  }

  /** A moment after its start the app hears the button. */
  async pressBack(): Promise<void> {
    await this.page.waitForFunction(() => window.phone.hearsBack);
    await this.page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  }

  /** Puts the phone under every page that opens from now on. */
  async connect(): Promise<void> {
    await this.page.exposeFunction('callPhone', (method: string, options: Options) => {
      this.calls.push({ method, options });
      return this.methods[method](options);
    });
    await this.page.addInitScript(bridge, Object.keys(this.methods));
  }
}

type Heard = (data: unknown) => void;

declare global {
  interface Window {
    callPhone(method: string, options: unknown): Promise<unknown>;
    phone: { hears(event: string): boolean; hearsBack: boolean; raise(event: string, data: unknown): void };
  }
}

/** Runs in the page before the app: what the native shell of a phone puts there. */
function bridge(methods: string[]): void {
  let listeners: { id: string; event: string; heard: Heard }[] = [];
  let given = 0;
  const listening = (event: string) => listeners.filter((listener) => listener.event === event);
  window.phone = {
    hears: (event) => listening(event).length > 0,
    hearsBack: false,
    raise: (event, data) => listening(event).forEach(({ heard }) => heard(data)),
  };

  document.addEventListener = (event: string, ...rest: [EventListener]) => {
    if (event === 'backbutton') window.phone.hearsBack = true;
    EventTarget.prototype.addEventListener.call(document, event, ...rest);
  };

  const headers = new Map<string, { name: string; rtype: string }[]>();
  for (const method of methods) {
    const [plugin, name] = method.split('.');
    const events = [
      { name: 'addListener', rtype: 'callback' },
      { name: 'removeListener', rtype: 'promise' },
    ];
    headers.set(plugin, [...(headers.get(plugin) ?? events), { name, rtype: 'promise' }]);
  }
  Object.assign(window, {
    CapacitorCustomPlatform: { name: 'android' },
    Capacitor: {
      PluginHeaders: [...headers].map(([name, methods]) => ({ name, methods })),
      nativePromise: async (plugin: string, method: string, options: { callbackId: string }) => {
        if (method !== 'removeListener') return window.callPhone(`${plugin}.${method}`, options);
        return void (listeners = listeners.filter(({ id }) => id !== options.callbackId));
      },
      nativeCallback: (plugin: string, _add: string, { eventName }: { eventName: string }, heard: Heard) => {
        const id = String(++given);
        listeners.push({ id, event: `${plugin}.${eventName}`, heard });
        return id;
      },
    },
  });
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

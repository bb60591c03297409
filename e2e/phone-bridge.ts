/** Options and answers of native calls have no common type. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Options = any;

type Heard = (data: unknown) => void;

declare global {
  interface Window {
    callPhone(method: string, options: Options): Promise<unknown>;
    phone: { hasBackListener: boolean; raise(event: string, data: unknown): Promise<void> };
  }
}

/** Runs in the page before the app: what the native shell of a phone puts there. */
export function installBridge(methods: string[]): void {
  let listeners: { id: string; event: string; heard: Heard }[] = [];
  let kept: { event: string; tell: () => void }[] = [];
  let given = 0;
  window.phone = {
    hasBackListener: false,
    async raise(event, data) {
      const listening = () => listeners.filter((listener) => listener.event === event);
      if (!listening().length) await new Promise<void>((tell) => kept.push({ event, tell }));
      listening().forEach(({ heard }) => heard(data));
    },
  };

  document.addEventListener = (event: string, ...rest: [EventListener]) => {
    if (event === 'backbutton') window.phone.hasBackListener = true;
    EventTarget.prototype.addEventListener.call(document, event, ...rest);
  };

  // the first picture lies over the app, and takes every touch, until the app takes it away
  const picture = Object.assign(document.createElement('div'), { ariaHidden: 'true' });
  picture.style.cssText = 'position: fixed; inset: 0; z-index: 2147483647; background: #390';
  new MutationObserver((_, observer) => {
    if (!document.body) return;
    if (window === top) document.documentElement.append(picture);
    observer.disconnect();
  }).observe(document, { childList: true, subtree: true });

  /** An Android phone has read what is JSON: a text without its quotes, but with its escapes, and as it came what it can't read. */
  const read = (json: string) => {
    if (/^\s*".*"\s*$/.test(json)) return json.trim().slice(1, -1);
    try {
      const value = JSON.parse(json.trim() || '""');
      return typeof value === 'string' && value ? json : value;
    } catch {
      return json;
    }
  };

  const inPage: Record<string, (options: Options) => unknown> = {
    'SplashScreen.hide': () => picture.remove(),
    /** From the page, so that a journey can break its line. Where a redirect leads, a page may not see. */
    'CapacitorHttp.request': async (options) => {
      const { url, method, headers, data: body, disableRedirects } = options;
      const answer = await fetch(url, { method, headers, body, redirect: disableRedirects ? 'manual' : 'follow' });
      if (answer.type === 'opaqueredirect') return window.callPhone('CapacitorHttp.request', options);
      const text = await answer.text();
      const isJson = answer.headers.get('content-type')?.includes('application/json');
      const { status } = answer;
      return { url, status, headers: Object.fromEntries(answer.headers), data: isJson ? read(text) : text };
    },
  };

  const headers = new Map<string, { name: string; rtype: string }[]>();
  for (const method of [...methods, ...Object.keys(inPage)]) {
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
      nativePromise: async (plugin: string, name: string, options: { callbackId: string }) => {
        const method = `${plugin}.${name}`;
        if (name !== 'removeListener') return inPage[method]?.(options) ?? window.callPhone(method, options);
        return void (listeners = listeners.filter(({ id }) => id !== options.callbackId));
      },
      nativeCallback: (plugin: string, _add: string, { eventName }: { eventName: string }, heard: Heard) => {
        const id = String(++given);
        const event = `${plugin}.${eventName}`;
        listeners.push({ id, event, heard });
        kept.filter((one) => one.event === event).forEach(({ tell }) => tell());
        kept = kept.filter((one) => one.event !== event);
        return id;
      },
    },
  });
}

/** The options and results of plugin methods have no common type. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Options = any;

type Listener = (data: unknown) => void;

declare global {
  interface Window {
    callPhone(method: string, options: Options): Promise<unknown>;
    phone: { hasBackListener: boolean; raise(event: string, data: unknown): Promise<void> };
  }
}

/** Runs in the page before the app. Installs the globals that the native shell of a phone provides. */
export function installBridge(methods: string[]): void {
  let listeners: { id: string; event: string; onEvent: Listener }[] = [];
  let undelivered: { event: string; resume: () => void }[] = [];
  let listenerCount = 0;
  window.phone = {
    hasBackListener: false,
    async raise(event, data) {
      const listenersOfEvent = () => listeners.filter((listener) => listener.event === event);
      if (!listenersOfEvent().length) await new Promise<void>((resume) => undelivered.push({ event, resume }));
      listenersOfEvent().forEach(({ onEvent }) => onEvent(data));
    },
  };

  document.addEventListener = (event: string, ...rest: [EventListener]) => {
    if (event === 'backbutton') window.phone.hasBackListener = true;
    EventTarget.prototype.addEventListener.call(document, event, ...rest);
  };

  // like the real one, the splash screen covers the app and catches all touches until the app hides it
  const splashScreen = Object.assign(document.createElement('div'), { ariaHidden: 'true' });
  splashScreen.style.cssText = 'position: fixed; inset: 0; z-index: 2147483647; background: #390';
  new MutationObserver((_, observer) => {
    if (!document.body) return;
    if (window === top) document.documentElement.append(splashScreen);
    observer.disconnect();
  }).observe(document, { childList: true, subtree: true });

  /**
   * Parses a response as Capacitor does on Android: a JSON string loses its quotes but keeps its escapes, and invalid JSON
   * is returned unchanged.
   */
  const parseAsAndroid = (json: string) => {
    if (/^\s*".*"\s*$/.test(json)) return json.trim().slice(1, -1);
    try {
      const value = JSON.parse(json.trim() || '""');
      return typeof value === 'string' && value ? json : value;
    } catch {
      return json;
    }
  };

  const pageMethods: Record<string, (options: Options) => unknown> = {
    'SplashScreen.hide': () => splashScreen.remove(),
    /** Sent by the page, so that `page.route()` applies. Redirects are left to Node: a page can't read their target. */
    'CapacitorHttp.request': async (options) => {
      const { url, method, headers, data: body, disableRedirects } = options;
      const response = await fetch(url, { method, headers, body, redirect: disableRedirects ? 'manual' : 'follow' });
      if (response.type === 'opaqueredirect') return window.callPhone('CapacitorHttp.request', options);
      const text = await response.text();
      const isJson = response.headers.get('content-type')?.includes('application/json');
      const { status } = response;
      return { url, status, headers: Object.fromEntries(response.headers), data: isJson ? parseAsAndroid(text) : text };
    },
  };

  const headers = new Map<string, { name: string; rtype: string }[]>();
  for (const method of [...methods, ...Object.keys(pageMethods)]) {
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
        if (name !== 'removeListener') return pageMethods[method]?.(options) ?? window.callPhone(method, options);
        return void (listeners = listeners.filter(({ id }) => id !== options.callbackId));
      },
      nativeCallback: (plugin: string, _add: string, { eventName }: { eventName: string }, onEvent: Listener) => {
        const id = String(++listenerCount);
        const event = `${plugin}.${eventName}`;
        listeners.push({ id, event, onEvent });
        undelivered.filter((each) => each.event === event).forEach(({ resume }) => resume());
        undelivered = undelivered.filter((each) => each.event !== event);
        return id;
      },
    },
  });
}

import { basename } from 'node:path';
import type { Phone } from './phone';
import type { Options } from './phone-bridge';

/** Native implementations of plugin methods, by name. A plugin without an entry uses its web implementation. */
export type Methods = Record<string, (options: Options) => unknown>;

const noop = () => undefined;

const fail = (message: string) => {
  throw new Error(message);
};

/** Returns the plugin methods of an Android phone, with the pitfalls of the real ones. */
export function methodsOf(phone: Phone): Methods {
  const { files, secureStorage, permissions } = phone;
  const photo = () => phone.photo.toString('base64');
  const read = (path: string) => files.get(path) ?? fail(`File does not exist: ${path}`);
  /** Returns the URI of a file, in which the path is percent-encoded. */
  const toUri = ({ path, directory }: Options) =>
    directory ? `file:///${directory.toLowerCase()}/${encodeURIComponent(path)}` : path;
  const pathOfUri = (uri: string) => decodeURIComponent(new URL(uri).pathname);
  /** FileTransfer doesn't decode the path of a file URI, and needs the storage permission even for the app's own files. */
  const transferPath = (path: string) =>
    permissions.publicStorage === 'granted' ? path.replace('file://', '') : fail('user denied permission request.');
  // ignores that the test may end before the app has a listener
  const raise = (event: string, data?: unknown) => void phone.raise(event, data).catch(noop);
  /** Opening another window sends the app to the background. */
  const sendAppToBackground = () => raise('App.appStateChange', { isActive: false });
  const requireWebUrl = (url: string) =>
    /^https?:/.test(url) || fail('The URL must begin with either http:// or https://.');
  return {
    'App.getInfo': () => ({ name: 'Zorvani', id: 'test.zorvani.phone', build: '7', version: '3.2.1' }),
    'App.minimizeApp': noop,
    'Device.getInfo': () => ({
      model: 'Testphone 7',
      platform: 'android',
      operatingSystem: 'android',
      osVersion: '15',
    }),

    'Camera.checkPermissions': () => permissions,
    'Camera.requestPermissions': () => permissions,
    'Camera.getPhoto': () => ({ base64String: photo(), format: 'webp', saved: false }),
    'Camera.pickImages': () => ({ photos: [{ webPath: `data:image/webp;base64,${photo()}`, format: 'webp' }] }),
    'CameraPreview.start': noop,
    'CameraPreview.stop': noop,
    'CameraPreview.capture': () => ({ value: photo() }),
    'CameraPreview.flip': noop,
    'CameraPreview.getSupportedFlashModes': () => ({ result: ['off', 'on', 'auto'] }),
    'CameraPreview.setFlashMode': noop,

    'Filesystem.getUri': (options) => ({ uri: toUri(options) }),
    'Filesystem.readFile': (options) => ({ data: read(pathOfUri(toUri(options))).toString('base64') }),
    'Filesystem.writeFile': (options) => {
      const uri = toUri(options);
      files.set(pathOfUri(uri), Buffer.from(options.data, 'base64'));
      return { uri };
    },
    'Filesystem.copy': ({ from, to, directory, toDirectory }) => {
      const uri = toUri({ path: to, directory: toDirectory });
      files.set(pathOfUri(uri), read(pathOfUri(toUri({ path: from, directory }))));
      return { uri };
    },
    'FileTransfer.uploadFile': async ({ url, path, headers }) => {
      const body = new FormData();
      body.append('file', new File([new Uint8Array(read(transferPath(path)))], basename(path)));
      const response = await fetchOrFail(url, { method: 'POST', headers, body });
      return { responseCode: String(response.status), response: await response.text() };
    },
    // with redirects disabled, the body of the redirect response is saved as the file
    'FileTransfer.downloadFile': async ({ url, path, headers, disableRedirects }) => {
      // older iPhones reject URLs with unencoded characters
      if (!/^[!-~]+$/.test(url)) fail(`Invalid server URL was provided - ${url}`);
      const to = transferPath(path);
      const response = await fetchOrFail(url, { headers, redirect: disableRedirects ? 'manual' : 'follow' });
      files.set(to, Buffer.from(await response.arrayBuffer()));
      return { path };
    },
    'Share.share': ({ url }) => {
      if (url && !/^(file|http)/.test(url)) fail('Unsupported url');
      if (url?.startsWith('file:')) phone.sharedFiles.push(read(pathOfUri(url)));
      return { activityType: 'test.mail' };
    },

    'CapacitorHttp.request': async ({ url, method, headers }) => {
      const { status, headers: responseHeaders } = await fetch(url, { method, headers, redirect: 'manual' });
      return { url, status, headers: Object.fromEntries(responseHeaders), data: '' };
    },

    'PushNotifications.requestPermissions': () => ({ receive: 'granted' }),
    'PushNotifications.register': () => raise('PushNotifications.registration', { value: 'push-token' }),

    'InAppBrowser.openInWebView': ({ url }) => {
      requireWebUrl(url);
      phone.isBrowserOpen = true;
      sendAppToBackground();
    },
    'InAppBrowser.openInExternalBrowser': ({ url }) => {
      requireWebUrl(url);
      sendAppToBackground();
    },
    'InAppBrowser.close': () => {
      if (!phone.isBrowserOpen) fail("There's no browser view to close.");
      raise('InAppBrowser.browserClosed');
    },

    'SocialLogin.initialize': noop,
    'SocialLogin.login': ({ provider }) => ({ provider, result: { profile: phone.socialProfiles[provider] } }),

    'SecureStoragePlugin.get': ({ key }) => ({
      value: secureStorage.get(key) ?? fail('Item with given key does not exist'),
    }),
    'SecureStoragePlugin.set': ({ key, value }) => ({ value: !!secureStorage.set(key, value) }),
    'SecureStoragePlugin.remove': ({ key }) => ({ value: secureStorage.delete(key) }),
    'SecureStoragePlugin.clear': () => {
      secureStorage.clear();
      return { value: true };
    },

    'StatusBar.setBackgroundColor': noop,
    'StatusBar.setOverlaysWebView': noop,
    'StatusBar.setStyle': noop,
    'Keyboard.getResizeMode': () => ({ mode: 'native' }),
    'FirebaseAnalytics.logEvent': noop,
    'FirebaseAnalytics.setConsent': noop,
    'FirebaseAnalytics.setCurrentScreen': noop,
    'FirebaseAnalytics.setEnabled': noop,
    'FirebaseAnalytics.setUserId': noop,
    'FirebaseAnalytics.setUserProperty': noop,
  };
}

/** Fails for status 400 and above. A redirect counts as success. */
async function fetchOrFail(uri: string, request: RequestInit): Promise<Response> {
  const response = await fetch(uri, request);
  return response.status < 400 ? response : fail(`HTTP error: ${response.status}`);
}

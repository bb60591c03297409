import { basename } from 'node:path';
import type { Phone } from './phone';
import type { Options } from './phone-bridge';

/** What the phone's side of each plugin does. A plugin without a line here runs in its browser form. */
export type Methods = Record<string, (options: Options) => unknown>;

const done = () => undefined;

const failure = (message: string) => {
  throw new Error(message);
};

/** An Android phone, with all that its plugins make hard. */
export function methodsOf(phone: Phone): Methods {
  const { disk, secrets, permissions: allowed } = phone;
  const photo = () => phone.photo.toString('base64');
  const read = (path: string) => disk.get(path) ?? failure(`File does not exist: ${path}`);
  /** Addresses are encoded. */
  const addressOf = ({ path, directory }: Options) =>
    directory ? `file:///${directory.toLowerCase()}/${encodeURIComponent(path)}` : path;
  const pathIn = (address: string) => decodeURIComponent(new URL(address).pathname);
  /** Transfers take what stands behind "file://" for the path as it is, and want a permission even for the app's own files. */
  const pathOfTransfer = (path: string) =>
    allowed.publicStorage === 'granted' ? path.replace('file://', '') : failure('user denied permission request.');
  // a journey may end before the app listens
  const raise = (event: string, data?: unknown) => void phone.raise(event, data).catch(done);
  /** Behind another window the app counts as left. */
  const leave = () => raise('App.appStateChange', { isActive: false });
  const web = (url: string) => /^https?:/.test(url) || failure('The URL must begin with either http:// or https://.');
  return {
    'App.getInfo': () => ({ name: 'Zorvani', id: 'test.zorvani.phone', build: '7', version: '3.2.1' }),
    'App.minimizeApp': done,
    'Device.getInfo': () => ({
      model: 'Testphone 7',
      platform: 'android',
      operatingSystem: 'android',
      osVersion: '15',
    }),

    'Camera.checkPermissions': () => allowed,
    'Camera.requestPermissions': () => allowed,
    'Camera.getPhoto': () => ({ base64String: photo(), format: 'webp', saved: false }),
    'Camera.pickImages': () => ({ photos: [{ webPath: `data:image/webp;base64,${photo()}`, format: 'webp' }] }),
    'CameraPreview.start': done,
    'CameraPreview.stop': done,
    'CameraPreview.capture': () => ({ value: photo() }),
    'CameraPreview.flip': done,
    'CameraPreview.getSupportedFlashModes': () => ({ result: ['off', 'on', 'auto'] }),
    'CameraPreview.setFlashMode': done,

    'Filesystem.getUri': (options) => ({ uri: addressOf(options) }),
    'Filesystem.readFile': (options) => ({ data: read(pathIn(addressOf(options))).toString('base64') }),
    'Filesystem.writeFile': (options) => {
      const uri = addressOf(options);
      disk.set(pathIn(uri), Buffer.from(options.data, 'base64'));
      return { uri };
    },
    'Filesystem.copy': ({ from, to, directory, toDirectory }) => {
      const uri = addressOf({ path: to, directory: toDirectory });
      disk.set(pathIn(uri), read(pathIn(addressOf({ path: from, directory }))));
      return { uri };
    },
    'FileTransfer.uploadFile': async ({ url, path, headers }) => {
      const body = new FormData();
      body.append('file', new File([new Uint8Array(read(pathOfTransfer(path)))], basename(path)));
      const answer = await answered(url, { method: 'POST', headers, body });
      return { responseCode: String(answer.status), response: await answer.text() };
    },
    // also the word that the file lies elsewhere is taken for the file
    'FileTransfer.downloadFile': async ({ url, path, headers, disableRedirects }) => {
      // an older iPhone reads no other address
      if (!/^[!-~]+$/.test(url)) failure(`Invalid server URL was provided - ${url}`);
      const to = pathOfTransfer(path);
      const answer = await answered(url, { headers, redirect: disableRedirects ? 'manual' : 'follow' });
      disk.set(to, Buffer.from(await answer.arrayBuffer()));
      return { path };
    },
    'Share.share': ({ url }) => {
      if (url && !/^(file|http)/.test(url)) failure('Unsupported url');
      if (url?.startsWith('file:')) phone.shared.push(read(pathIn(url)));
      return { activityType: 'test.mail' };
    },

    'CapacitorHttp.request': async ({ url, method, headers }) => {
      const { status, headers: told } = await fetch(url, { method, headers, redirect: 'manual' });
      return { url, status, headers: Object.fromEntries(told), data: '' };
    },

    'PushNotifications.requestPermissions': () => ({ receive: 'granted' }),
    'PushNotifications.register': () => raise('PushNotifications.registration', { value: 'push-token' }),

    'InAppBrowser.openInWebView': ({ url }) => {
      web(url);
      phone.isBrowserOpen = true;
      leave();
    },
    'InAppBrowser.openInExternalBrowser': ({ url }) => {
      web(url);
      leave();
    },
    'InAppBrowser.close': () => {
      if (!phone.isBrowserOpen) failure("There's no browser view to close.");
      raise('InAppBrowser.browserClosed');
    },

    'SocialLogin.initialize': done,
    'SocialLogin.login': ({ provider }) => ({ provider, result: { profile: phone.socialProfiles[provider] } }),

    'SecureStoragePlugin.get': ({ key }) => ({
      value: secrets.get(key) ?? failure('Item with given key does not exist'),
    }),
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

/** Only an answer of 400 and above is a failure. */
async function answered(address: string, request: RequestInit): Promise<Response> {
  const answer = await fetch(address, request);
  return answer.status < 400 ? answer : failure(`HTTP error: ${answer.status}`);
}

import { settings } from './settings';

/** Where the shop's server is and how it knows us. */
export class AppConfig {
  /** Absolute, also when the setting names a path on the host that served the app. */
  static serverUrl = new URL(settings.serverUrl, document.baseURI).href;
  static readonly zvKey = settings.apiKey;
  static publicKey = settings.publicKey;

  /** From now on every request goes to the server for Russia: "app…" becomes "appru…". */
  static useRussianServer(): void {
    this.serverUrl = this.serverUrl.replace(/^https:\/\/app/, 'https://appru');
  }
}

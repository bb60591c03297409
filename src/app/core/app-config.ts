import { settings } from './settings';

/** URL and keys of the server. */
export class AppConfig {
  /** Always absolute, even if the setting is only a path on the host of the app. */
  static serverUrl = new URL(settings.serverUrl, document.baseURI).href;
  static readonly zvKey = settings.apiKey;
  static publicKey = settings.publicKey;

  /** Sends all further requests to the server for Russia: "app…" becomes "appru…". */
  static useRussianServer(): void {
    this.serverUrl = this.serverUrl.replace(/^https:\/\/app/, 'https://appru');
  }
}

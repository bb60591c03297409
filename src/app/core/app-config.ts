import { settings } from './settings';

export class AppConfig {
  /** Always absolute, even if the setting is only a path. */
  static serverUrl = new URL(settings.serverUrl, document.baseURI).href;
  static readonly zvKey = settings.apiKey;
  static publicKey = settings.publicKey;

  static useRussianServer(): void {
    this.serverUrl = this.serverUrl.replace(/^https:\/\/app/, 'https://appru');
  }
}

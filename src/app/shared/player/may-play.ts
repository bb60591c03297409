import { AppConfig } from '../../core/app-config';
import { readAddress } from '../../platform/read-address';

/**
 * A player runs scripts. They come over a line as safe as the shop's own, which is HTTPS but on a developer's machine, and
 * never from where the app itself lives: there they could reach it.
 */
export function mayPlay(address: string): boolean {
  const { protocol = '', origin } = readAddress(address) ?? {};
  return ['https:', new URL(AppConfig.serverUrl).protocol].includes(protocol) && origin !== location.origin;
}

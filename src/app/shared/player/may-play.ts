import { AppConfig } from '../../core/app-config';

/**
 * A player runs scripts. They come over a line as safe as the shop's own, which is HTTPS but on a developer's machine, and
 * never from where the app itself lives: there they could reach it.
 */
export function mayPlay(address: string): boolean {
  if (!URL.canParse(address)) return false;
  const { protocol, origin } = new URL(address);
  return ['https:', new URL(AppConfig.serverUrl).protocol].includes(protocol) && origin !== location.origin;
}

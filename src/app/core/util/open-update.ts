import { openInSystemApp } from '../../platform/browser';
import { platformName } from '../../platform/device';
import { CommonUtils } from './common-utils';

export function openUpdate(link: string | undefined): void {
  void openInSystemApp(getUpdateUrl(link));
}

/**
 * Returns the server's link, always with a secure connection, if it leads to a web page or an app store. Otherwise returns the
 * shop's web site. Huawei phones always get the download page of the web site.
 */
export function getUpdateUrl(link = ''): string {
  const site = CommonUtils.getSiteWeb();
  // the app isn't in the store of these phones
  if (platformName() === 'android' && navigator.userAgent.includes('HUAWEI')) {
    return `${site}/theme/hw/app.html?clear=all#DownloadAppWrap`;
  }
  const secureLink = link.replace(/^http:/i, 'https:');
  return /^(https|market|itms-appss?):/i.test(secureLink) ? secureLink : site;
}

import { openInSystemApp } from '../../platform/browser';
import { platformName } from '../../platform/device';
import { CommonUtils } from './common-utils';

/** Leads to a newer version of the app, outside of it. */
export function openUpdate(link: string | undefined): void {
  void openInSystemApp(getUpdateUrl(link));
}

/** Where the update is: the server's link when it is secure or leads to the phone's store, else the shop's web site. */
export function getUpdateUrl(link = ''): string {
  const site = CommonUtils.getSiteWeb();
  // these phones have no store with the app
  if (platformName() === 'android' && navigator.userAgent.includes('HUAWEI')) {
    return `${site}/theme/hw/app.html?clear=all#DownloadAppWrap`;
  }
  return /^(https|market|itms-apps):/i.test(link) ? link : site;
}

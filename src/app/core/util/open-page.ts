import type { NavController } from '@ionic/angular/nav-controller';

type Value = string | number | undefined;

/** Whether the text names a page of this app and not an address elsewhere. */
export function isAppRoute(path: string | null | undefined): path is string {
  return !!path?.trim() && !/^\s*([a-z][a-z\d+.-]*:|[/\\]{2})/i.test(path);
}

/** The address without the number that tells a page from an earlier one of the same path. */
export function withoutVisitNumber(address: string): string {
  return address.replace(/;visit=\d+/, '');
}

/**
 * Goes forward to a page. Parameters without a value are left out, and those in the path itself stay. With `replaceUrl` the
 * new page takes the place of the present one.
 */
export function openPage(
  navCtrl: NavController,
  path: string,
  params: Record<string, Value> = {},
  options?: { replaceUrl: boolean },
): void {
  const given = Object.entries(params).filter(([, value]) => value != null);
  const own = new URLSearchParams(/\?([^#]*)/.exec(path)?.[1]);
  const queryParams = { ...Object.fromEntries(own), ...Object.fromEntries(given) };
  void navCtrl.navigateForward(path, { ...options, queryParams });
}

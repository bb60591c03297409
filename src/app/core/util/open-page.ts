import type { NavController } from '@ionic/angular/nav-controller';

type Value = string | number | undefined;

/** Whether the text is a route of this app, not the URL of another site. */
export function isAppRoute(path: string | null | undefined): path is string {
  return !!path?.trim() && !/^\s*([a-z][a-z\d+.-]*:|[/\\]{2})/i.test(path);
}

/** Removes the number that distinguishes visits of the same route. */
export function withoutVisitNumber(url: string): string {
  return url.replace(/;visit=\d+/, '');
}

/**
 * Opens a page on top of the current one, or in its place if `replaceUrl` is true. Adds all defined `params` to the query of
 * the path.
 */
export function openPage(
  navCtrl: NavController,
  path: string,
  params: Record<string, Value> = {},
  options?: { replaceUrl: boolean },
): void {
  const defined = Object.entries(params).filter(([, value]) => value != null);
  const pathParams = new URLSearchParams(/\?([^#]*)/.exec(path)?.[1]);
  const queryParams = { ...Object.fromEntries(pathParams), ...Object.fromEntries(defined) };
  void navCtrl.navigateForward(path, { ...options, queryParams });
}

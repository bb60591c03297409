import { Component, Input, OnInit } from '@angular/core';
import { GlobalNotice } from '../../core/records/session';
import { ClientInfo } from '../../core/session/client-info';
import { localStore } from '../../platform/local-store';
import { IconComponent } from '../icon/icon.component';
import { KeepHtmlPipe } from '../pipes/html.pipes';

/** Storage key for whether the notices of the home tab are open ("1") or closed ("0"). */
const FOLD_KEY = 'globalNotificationSwitch';
const HOME_POSITION = 0;

/**
 * Notices of the shop at the top of a page. Each page has a position code, and the server sends the codes where the notices
 * show.
 */
@Component({
  selector: 'app-notification',
  imports: [IconComponent, KeepHtmlPipe],
  templateUrl: './notification.component.html',
  styleUrl: './notification.component.css',
})
export class NotificationComponent implements OnInit {
  /** Position code of the page. By default only notices for all pages show. */
  @Input() position = -10086;
  /** Whether the notices are open, not only their title. */
  @Input() showNotification = false;

  readonly clientInfo = ClientInfo.instance;

  /** Whether the page has notices, open or closed. */
  get isShowNotification(): boolean {
    return shouldShowNotices(this.clientInfo.globalNotification, this.position);
  }

  ngOnInit(): void {
    if (this.position === HOME_POSITION && localStore.get(FOLD_KEY) === '0') this.showNotification = false;
  }

  /** Opens or closes the notices. The home tab remembers it. */
  clickSwitch(): void {
    this.showNotification = !this.showNotification;
    if (this.position === HOME_POSITION) localStore.set(FOLD_KEY, this.showNotification ? '1' : '0');
  }
}

/**
 * Whether the page with this position code shows the notices. The `position` of the first notice applies to all notices: a
 * list of codes, or "-1" for every page.
 */
export function shouldShowNotices(notices: GlobalNotice[] | undefined, position: number): boolean {
  const positions = notices?.[0]?.position ?? '';
  return positions === '-1' || positions.includes(`,${position},`);
}

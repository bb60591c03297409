import { inject, Injectable } from '@angular/core';
import { translate } from '../../../core/i18n/translate';
import { settings } from '../../../core/settings';
import { CommonUtils } from '../../../core/util/common-utils';
import { PointTasks } from '../../../shared/point-tasks.service';

/** The four lines are one dictionary key. */
const MESSAGE = [
  'Inspiration from Zorvani!',
  'I found a great project: {0}',
  'Take a look: {1}',
  `Discover more creative ideas on ${settings.webDomain}`,
].join('\n');

@Injectable({ providedIn: 'root' })
export class ShareInspiration {
  private readonly tasks = inject(PointTasks);

  /**
   * Opens the share sheet for a project or a video. Sharing may earn points. Without a URL, the message links to the shop's
   * web site.
   */
  async openShareSheet(dialogTitle: string, name: string | undefined, url: string | undefined): Promise<void> {
    const text = translate(MESSAGE, name || 'Zorvani', url || CommonUtils.getSiteWeb());
    await this.tasks.shareAndReport({ title: text, text, dialogTitle });
  }
}

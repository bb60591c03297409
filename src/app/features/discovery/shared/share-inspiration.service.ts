import { inject, Injectable } from '@angular/core';
import { translate } from '../../../core/i18n/translate';
import { settings } from '../../../core/settings';
import { CommonUtils } from '../../../core/util/common-utils';
import { PointTasks } from '../../../shared/point-tasks.service';

/** One dictionary key with all four lines. */
const MESSAGE = [
  'Inspiration from Zorvani!',
  'I found a great project: {0}',
  'Take a look: {1}',
  `Discover more creative ideas on ${settings.webDomain}`,
].join('\n');

/** Shares a project or a video by the share sheet of the phone. */
@Injectable({ providedIn: 'root' })
export class ShareInspiration {
  private readonly tasks = inject(PointTasks);

  /**
   * Opens the share sheet. Sharing may earn points. The message links to the shop's web site if the project or video has
   * no URL.
   */
  async openShareSheet(dialogTitle: string, name: string | undefined, url: string | undefined): Promise<void> {
    const text = translate(MESSAGE, name || 'Zorvani', url || CommonUtils.getSiteWeb());
    await this.tasks.shareAndReport({ title: text, text, dialogTitle });
  }
}

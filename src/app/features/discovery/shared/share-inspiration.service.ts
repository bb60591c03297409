import { inject, Injectable } from '@angular/core';
import { translate } from '../../../core/i18n/translate';
import { settings } from '../../../core/settings';
import { CommonUtils } from '../../../core/util/common-utils';
import { PointTasks } from '../../../shared/point-tasks.service';

/** The dictionaries have it as one text. */
const WORDS = [
  'Inspiration from Zorvani!',
  'I found a great project: {0}',
  'Take a look: {1}',
  `Discover more creative ideas on ${settings.webDomain}`,
].join('\n');

/** Tells friends of a project or a video. */
@Injectable({ providedIn: 'root' })
export class ShareInspiration {
  private readonly tasks = inject(PointTasks);

  /** What has no page of its own is found on the shop's web site. */
  async open(dialogTitle: string, name: string | undefined, address: string | undefined): Promise<void> {
    const text = translate(WORDS, name || 'Zorvani', address || CommonUtils.getSiteWeb());
    await this.tasks.shareAndReport({ title: text, text, dialogTitle });
  }
}

import { pictureUrl } from '../catalogue';
import { translate } from '../translations';

/** Returns the HTML of a full-screen advertisement. The app must remove the internal note after the last "#". */
export const advertisement = (lang: string): string => `
<div skipTime="5" skipColor="#ffffff" clickPromotionIndex="1" style="position: relative; height: 100%; background: #efe6d8">
  <img src="${pictureUrl('made-malachite-necklace.webp')}" alt="" style="width: 100%; height: 100%; object-fit: cover">
  <div style="position: absolute; left: 28px; right: 28px; top: 168px; color: #1d1f24; word-break: auto-phrase">
    <b style="display: block; font-size: 38px; line-height: 42px">${translate('Green is the new gold', lang)}</b>
    <span style="display: block; margin-top: 8px">${translate('Malachite for every day', lang)}</span>
  </div>
</div>#malachite`;

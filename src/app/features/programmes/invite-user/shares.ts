import { BrowserOpener } from '../../../core/util/browser-opener';
import { shareSheet } from '../../../platform/share';

export interface ShareTarget {
  name: string;
  icon: string;
  open: (link: string) => void;
}

/** Returns a function that opens the URL with the link appended to it. */
const urlOpener = (url: string) => (link: string) => BrowserOpener.open(url + encodeURIComponent(link));

function shareBySms(url: string): void {
  // rejects when the customer closes the sheet
  shareSheet.open({ url, title: '', text: '', dialogTitle: 'Share SMS' }).catch(() => undefined);
}

export const SHARE_TARGETS: ShareTarget[] = [
  {
    name: 'WhatsApp',
    icon: 'logo-whatsapp',
    // WhatsApp ignores `url`, so `text` contains the link, too
    open: (link) => urlOpener(`https://api.whatsapp.com/send?url=${encodeURIComponent(link)}&text=`)(link),
  },
  { name: 'SMS', icon: 'chatbubble-ellipses-outline', open: shareBySms },
  { name: 'Email', icon: 'mail-outline', open: urlOpener('mailto:?body=') },
  { name: 'Facebook', icon: 'logo-facebook', open: urlOpener('https://www.facebook.com/sharer.php?u=') },
  { name: 'Twitter', icon: 'logo-twitter', open: urlOpener('https://twitter.com/intent/tweet?url=') },
  { name: 'VK', icon: 'logo-vk', open: urlOpener('https://vk.com/share.php?url=') },
  {
    name: 'Pinterest',
    icon: 'logo-pinterest',
    open: urlOpener('https://www.pinterest.com/pin/create/button/?url='),
  },
  // Instagram can't receive links
  { name: 'Instagram', icon: 'logo-instagram', open: () => BrowserOpener.open('https://www.instagram.com/') },
];

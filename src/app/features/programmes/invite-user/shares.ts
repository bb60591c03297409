import { BrowserOpener } from '../../../core/util/browser-opener';
import { shareSheet } from '../../../platform/share';

/** An app or service to share the invitation link with. */
export interface ShareTarget {
  name: string;
  icon: string;
  open: (link: string) => void;
}

/** Returns a function that opens the URL with the link appended to it. */
const webPageOpener = (url: string) => (link: string) => BrowserOpener.open(url + encodeURIComponent(link));

function shareBySms(url: string): void {
  // rejects when the customer closes the sheet
  shareSheet.open({ url, title: '', text: '', dialogTitle: 'Share SMS' }).catch(() => undefined);
}

export const SHARE_TARGETS: ShareTarget[] = [
  {
    name: 'WhatsApp',
    icon: 'logo-whatsapp',
    // WhatsApp only reads `text`
    open: (link) => webPageOpener(`https://api.whatsapp.com/send?url=${encodeURIComponent(link)}&text=`)(link),
  },
  { name: 'SMS', icon: 'chatbubble-ellipses-outline', open: shareBySms },
  { name: 'Email', icon: 'mail-outline', open: webPageOpener('mailto:?body=') },
  { name: 'Facebook', icon: 'logo-facebook', open: webPageOpener('https://www.facebook.com/sharer.php?u=') },
  { name: 'Twitter', icon: 'logo-twitter', open: webPageOpener('https://twitter.com/intent/tweet?url=') },
  { name: 'VK', icon: 'logo-vk', open: webPageOpener('https://vk.com/share.php?url=') },
  {
    name: 'Pinterest',
    icon: 'logo-pinterest',
    open: webPageOpener('https://www.pinterest.com/pin/create/button/?url='),
  },
  // Instagram can't receive links
  { name: 'Instagram', icon: 'logo-instagram', open: () => BrowserOpener.open('https://www.instagram.com/') },
];

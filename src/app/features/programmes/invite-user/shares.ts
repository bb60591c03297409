import { BrowserOpener } from '../../../core/util/browser-opener';
import { shareSheet } from '../../../platform/share';

/** A way to hand the invitation link on. */
export interface Share {
  name: string;
  icon: string;
  open: (link: string) => void;
}

/** A web page of the service, which gets the link at the end of its address. */
const by = (address: string) => (link: string) => BrowserOpener.open(address + encodeURIComponent(link));

function bySms(url: string): void {
  // whoever closes the sheet has changed her mind
  shareSheet.open({ url, title: '', text: '', dialogTitle: 'Share SMS' }).catch(() => undefined);
}

export const SHARES: Share[] = [
  {
    name: 'WhatsApp',
    icon: 'logo-whatsapp',
    // it takes a message only from `text`
    open: (link) => by(`https://api.whatsapp.com/send?url=${encodeURIComponent(link)}&text=`)(link),
  },
  { name: 'SMS', icon: 'chatbubble-ellipses-outline', open: bySms },
  { name: 'Email', icon: 'mail-outline', open: by('mailto:?body=') },
  { name: 'Facebook', icon: 'logo-facebook', open: by('https://www.facebook.com/sharer.php?u=') },
  { name: 'Twitter', icon: 'logo-twitter', open: by('https://twitter.com/intent/tweet?url=') },
  { name: 'VK', icon: 'logo-vk', open: by('https://vk.com/share.php?url=') },
  { name: 'Pinterest', icon: 'logo-pinterest', open: by('https://www.pinterest.com/pin/create/button/?url=') },
  // takes no links from outside
  { name: 'Instagram', icon: 'logo-instagram', open: () => BrowserOpener.open('https://www.instagram.com/') },
];

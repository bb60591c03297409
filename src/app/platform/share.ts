import { Share, ShareOptions } from '@capacitor/share';

export const shareSheet = {
  /** Fails when the customer closes the sheet without sharing. */
  async open(what: ShareOptions): Promise<void> {
    if (what.url?.startsWith('blob:')) saveInBrowser(what.url, what.title);
    else await Share.share(what);
  },
};

/** A browser keeps a downloaded file in memory: it goes where the browser's downloads go. */
function saveInBrowser(address: string, name = ''): void {
  const link = document.createElement('a');
  link.href = address;
  link.download = name;
  link.click();
  URL.revokeObjectURL(address);
}

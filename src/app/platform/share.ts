import { Share, ShareOptions } from '@capacitor/share';

export const shareSheet = {
  /** Opens the phone's share sheet. In a browser, saves a downloaded file instead. Fails if the customer doesn't share. */
  async open(options: ShareOptions): Promise<void> {
    if (options.url?.startsWith('blob:')) saveInBrowser(options.url, options.title);
    else await Share.share(options);
  },
};

/** Saves the file of a `blob:` URL as a download. The URL is invalid afterwards. */
function saveInBrowser(url: string, name = ''): void {
  const link = document.createElement('a');
  link.href = url;
  link.download = name;
  link.click();
  URL.revokeObjectURL(url);
}

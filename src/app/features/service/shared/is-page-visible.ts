/** Whether the page is open, and no other page covers it. Check it before a late response navigates. */
export const isPageVisible = (page: HTMLElement): boolean => page.isConnected && !page.closest('.ion-page-hidden');

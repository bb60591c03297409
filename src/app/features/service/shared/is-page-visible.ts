/** Whether the page is open and not covered by another one. Check it before a late response navigates. */
export const isPageVisible = (page: HTMLElement): boolean => page.isConnected && !page.closest('.ion-page-hidden');

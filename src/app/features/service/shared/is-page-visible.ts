/** Whether the page is still visible. A late response must not navigate if the customer has left it. */
export const isPageVisible = (page: HTMLElement): boolean => page.isConnected && !page.closest('.ion-page-hidden');

/** Whether the customer is still on the page. An answer that comes late must not take them back there. */
export const isPageVisible = (page: HTMLElement): boolean => page.isConnected && !page.closest('.ion-page-hidden');

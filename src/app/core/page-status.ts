/** Loading state of a page with data. */
export enum PageStatus {
  Normal = 'normal',
  Offline = 'offline',
  Error = 'error',
}

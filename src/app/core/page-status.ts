/** Load state of a data page. */
export enum PageStatus {
  Normal = 'normal',
  Offline = 'offline',
  Error = 'error',
}

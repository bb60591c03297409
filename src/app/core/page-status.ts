export enum PageStatus {
  Normal = 'normal',
  Offline = 'offline',
  Error = 'error',
}

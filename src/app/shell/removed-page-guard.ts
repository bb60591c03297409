import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { ToastHelper } from '../core/toast-helper';

/** For old links and push messages whose page no longer exists: shows a message and stays on the current page. */
export const removedPageGuard: CanActivateFn = () => {
  void inject(ToastHelper).show('Sorry, this page is no longer there.');
  return false;
};

import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { ToastHelper } from '../core/toast-helper';

/** Shows a message and stays on the current page. For old links and push messages whose page no longer exists. */
export const removedPageGuard: CanActivateFn = () => {
  void inject(ToastHelper).show('Sorry, this page is no longer there.');
  return false;
};

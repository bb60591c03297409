import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { ToastHelper } from '../core/toast-helper';

/** Links and messages live longer than pages: the customer hears of it, and stays where they are. */
export const removedPageGuard: CanActivateFn = () => {
  void inject(ToastHelper).show('Sorry, this page is no longer there.');
  return false;
};

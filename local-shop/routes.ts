import type { Routes } from './call';

/** Every path that the shop answers, one file per server area. */
export const routes: Routes = {};

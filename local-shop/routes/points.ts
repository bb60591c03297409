import { ResponseState } from '../../src/app/core/response-state';
import type { Call, Routes } from '../call';
import { signInCalendar, signInToday } from '../discovery/calendar';
import { beginTask, finishTask, taskStatus } from '../discovery/tasks';

function signIn({ customer, query }: Call) {
  const { toDay } = signInCalendar(customer);
  if (!customer || query['toDay'] !== String(toDay)) return { state: ResponseState.SystemError };
  const points = signInToday(customer);
  return points ? { state: ResponseState.Success, data: points } : { state: ResponseState.AlreadySignedIn };
}

/** Routes for earning points in the discovery tab. For the tasks, state 0 means success. */
export const pointRoutes: Routes = {
  'GET customer/getAppSignInInfo': ({ customer }) => signInCalendar(customer),
  'GET customer/appSingIn': signIn,

  'GET index/getPointTask': ({ customer }) => ({ state: 0, data: taskStatus(customer) }),
  'GET index/addPointTask': ({ customer, query }) => {
    if (customer) beginTask(customer, Number(query['pointType']));
  },
  'GET index/increasedPointTask': ({ customer, query }) => {
    const points = customer && finishTask(customer, Number(query['pointType']));
    return points ? { state: 0, data: points } : { state: 1 };
  },
};

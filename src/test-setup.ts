import { ClientInfo } from './app/core/session/client-info';
import { installTextMethods } from './app/core/i18n/text-methods';

installTextMethods();

// Test files share one document, one store and one session: each test finds them as at the start.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  localStorage.clear();
  document.body.replaceChildren();
  document.body.removeAttribute('class');
  const info = ClientInfo.instance as unknown as Record<string, unknown>;
  for (const field of Object.keys(info)) delete info[field];
  Object.assign(info, new ClientInfo());
});

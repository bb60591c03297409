import { createTaskQueue } from '../../platform/task-queue';
import { Currency } from '../records/session';
import { ClientInfo } from '../session/client-info';
import { HttpCache } from './http-cache';
import { StorageService } from './storage.service';

const storage = new StorageService();

it('runs queued tasks in the order of the calls, also after an error', async () => {
  const queue = createTaskQueue();
  const done: string[] = [];
  const slow = queue(() => new Promise<void>((resolve) => setTimeout(() => (done.push('slow'), resolve()), 20)));
  const failing = queue(() => Promise.reject(new Error('full')));
  const last = queue(async () => done.push('last'));
  await expect(failing).rejects.toThrow('full');
  await Promise.all([slow, last]);
  expect(done).toEqual(['slow', 'last']);
});

it('returns stored values without waiting for the write', async () => {
  storage.setCurrency({ id: 3 } as Currency);
  storage.setSearchHistory(['beads', 'ear wires']);
  expect(await storage.getCurrencyId()).toBe(3);
  expect(await storage.getSearchHistory()).toEqual(['beads', 'ear wires']);
  storage.remove('searchHistory');
  expect(await storage.getSearchHistory()).toBeUndefined();
  expect(await storage.getLang()).toBeUndefined();
});

it('clears the daily flags of one customer, but not a flag written right after', async () => {
  storage.setFirstShow('monday', 12);
  storage.setFirstShow('monday', 13);
  storage.clearKeysBetween('firstShow', 12);
  storage.setFirstShow('tuesday', 12);
  expect(await storage.getFirstShow('monday', 12)).toBeUndefined();
  expect(await storage.getFirstShow('monday', 13)).toBe(true);
  expect(await storage.getFirstShow('tuesday', 12)).toBe(true);
});

it('keeps the login token out of the unencrypted store, and removes it with each sign-out', async () => {
  const signOuts = [
    () => storage.remove('loginInfo'),
    () => new HttpCache().clearAll(),
    // deleting the app removes its store, but perhaps not the encrypted one
    () => localStorage.removeItem('CapacitorStorage.loginInfo'),
  ];
  for (const signOut of signOuts) {
    storage.setLoginInfo('t0ken');
    expect(await storage.getLoginInfo()).toBe('t0ken');
    expect(localStorage.getItem('CapacitorStorage.loginInfo')).toBe('true');
    await signOut();
    expect(await storage.getLoginInfo()).toBeUndefined();
  }
});

it('clears the key-value store, but not the local store, after a sign-out in the menu', async () => {
  expect(storage.isFirstOpenApp()).toBe(true);
  storage.setFirstOpenApp();
  storage.setLang('de');
  await new HttpCache().clearAll();
  expect(await storage.getLang()).toBeUndefined();
  expect(storage.isFirstOpenApp()).toBe(false);
});

it('logs errors of a full or broken store, and returns defaults', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const broken = () => {
    throw new DOMException('full', 'QuotaExceededError');
  };
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(broken);
  vi.spyOn(Storage.prototype, 'getItem').mockImplementation(broken);
  storage.setAllCategories(['Beads']);
  storage.setLang('de');
  expect([storage.getAllCategories(), storage.isFirstOpenApp(), await storage.getLang()]).toEqual([
    undefined,
    true,
    undefined,
  ]);
  await vi.waitFor(() => expect(warn).toHaveBeenCalledWith('The phone has not stored it:', expect.anything()));
});

describe('StorageService, with an expiring entry', () => {
  it('returns it until the last millisecond of its lifetime, only in its own language', () => {
    vi.useFakeTimers({ now: 1_000_000 });
    storage.setAllCategories(['Beads']);
    vi.setSystemTime(1_000_000 + 1_200_000);
    expect(storage.getAllCategories()).toEqual(['Beads']);
    ClientInfo.instance.lang = 'de';
    expect(storage.getAllCategories()).toBeUndefined();
    ClientInfo.instance.lang = 'en';
    vi.setSystemTime(1_000_000 + 1_200_001);
    expect(storage.getAllCategories()).toBeUndefined();
    expect(localStorage.getItem('allCategories_en')).toBeNull();
  });

  it('ignores it only if the clock was set back by more than its lifetime', () => {
    vi.useFakeTimers({ now: 2_000_000 });
    storage.setAllCategories(['Beads']);
    vi.setSystemTime(1_000_000);
    expect(storage.getAllCategories()).toEqual(['Beads']);
    vi.setSystemTime(0);
    expect(storage.getAllCategories()).toBeUndefined();
  });

  it.each([1, 0, NaN, undefined as never])('does not store it for a lifetime of %s', (lifetime) => {
    storage.setCanExpireLocal('key', 'new', lifetime);
    expect(localStorage.getItem('key')).toBeNull();
  });

  it('ignores it if it is no valid JSON', () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    localStorage.setItem('key', '{"data":');
    expect(storage.getCanExpireLocal('key')).toBeUndefined();
    expect(warn).toHaveBeenCalledWith('data parsing failed:', expect.anything());
  });
});

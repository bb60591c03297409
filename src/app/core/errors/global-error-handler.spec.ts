import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { of } from 'rxjs';
import { ErrorReport } from '../records/reports';
import { IndexRest } from '../rest/index-rest';
import { GlobalErrorHandler } from './global-error-handler';

const phone = vi.hoisted(() => ({
  App: { getInfo: async () => ({ version: '3.2.1' }) },
  Device: { getInfo: () => Promise.reject(new Error('no device')) },
}));
vi.mock('@capacitor/app', () => phone);
vi.mock('@capacitor/device', () => phone);

const reports: ErrorReport[] = [];

/** Hands the error over as often as Angular may, and lets the report go out. */
async function handle(error: unknown): Promise<void> {
  const handler = TestBed.inject(GlobalErrorHandler);
  for (let i = 0; i < 2; i++) expect(() => handler.handleError(error)).toThrow(error as Error);
  await new Promise((resolve) => setTimeout(resolve));
}

beforeEach(() => {
  reports.length = 0;
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('android');
  const jslogs = (report: ErrorReport) => (reports.push(report), of(null));
  TestBed.configureTestingModule({ providers: [GlobalErrorHandler, { provide: IndexRest, useValue: { jslogs } }] });
});

it.each([
  ['Android', 'TypeError: no @ here\nat all', (i: number) => `    at Shop.f${i} (main.js:1:${i})`],
  ['iOS', '', (i: number) => `f${i}@https://localhost/main.js:1:${i}`],
])('reports an error of %s once, with its first 20 frames', async (_, head, frame) => {
  const error = new Error('Broken');
  const frames = Array.from({ length: 35 }, (_, i) => frame(i));
  error.stack = [head, ...frames].join('\n');
  await handle(error);
  const stack = frames
    .slice(0, 20)
    .map((line) => line.trim())
    .join(' \r\n ');
  expect(reports).toEqual([
    { customerId: 0, url: location.pathname, message: 'Broken', stack, platformType: '', version: '3.2.1' },
  ]);
});

it('reports nothing from a browser', async () => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('web');
  await handle(new Error('Broken'));
  expect(reports).toEqual([]);
});

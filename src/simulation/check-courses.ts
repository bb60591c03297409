import { Course } from './courses';

const { env } = (globalThis as unknown as { process: { env: Record<string, string | undefined> } }).process;

const HOUR_MS = 3_600_000;

/**
 * Declares a test that runs courses and prints the shortest one for each fault. `npm test -- simulation` runs all of them.
 * @param name name of the test file
 * @param isQuick whether `npm test` also runs the course with this number
 */
export function checkCourses(name: string, courses: Course[], isQuick: (number: number) => boolean): void {
  const check = async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
    const failures = new Map<string, { number: number; story: string[]; count: number }>();
    for (const [number, run] of courses.entries()) {
      if (env['ZV_COURSE'] ? Number(env['ZV_COURSE']) !== number : !env['ZV_ONLY'] && !isQuick(number)) continue;
      vi.setSystemTime(Date.UTC(2026, 0, 7));
      const { faults, story } = await run();
      for (const fault of new Set(faults)) {
        const known = failures.get(fault) ?? { number, story, count: 0 };
        const shortest = story.length < known.story.length ? { number, story } : known;
        failures.set(fault, { ...shortest, count: known.count + 1 });
      }
    }
    const report = [...failures].map(
      ([fault, { number, story, count }]) =>
        `${fault}: ${count} courses, the shortest is\n${story.join('\n')}\n` +
        `To run only this one: ZV_COURSE=${number} npm test -- simulation/${name}`,
    );
    if (report.length) expect.fail(report.join('\n\n'));
  };
  it(`${name} are made once, as shown on the screen, and the app says only what is true of them`, check, HOUR_MS);
}

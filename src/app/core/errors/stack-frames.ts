/** Matches a frame: "    at place" in Android's web view, "name@place" on iOS. Other lines are the message. */
const FRAME = /^\s+at |@(\S+:\d+:\d+|\[native code\])$/;
const MAX_FRAMES = 20;

/** Returns up to 20 calls that led to the error, the innermost first. Empty if it has no stack. */
export function stackFrames(error: unknown): string[] {
  const { stack = '' } = Object(error) as Partial<Error>;
  return stack
    .split('\n')
    .filter((line) => FRAME.test(line))
    .slice(0, MAX_FRAMES)
    .map((line) => line.trim());
}

/** Matches a frame: "    at place" in Android's web view, "name@place" on iOS. The lines above the frames are the message. */
const FRAME = /^\s+at |@(\S+:\d+:\d+|\[native code\])$/;
const MAX_FRAMES = 20;

/**
 * Returns the calls that led to the error, one text each, the innermost first and 20 at most. Empty if the error has no
 * stack.
 */
export function stackFrames(error: unknown): string[] {
  const { stack = '' } = Object(error) as Partial<Error>;
  return stack
    .split('\n')
    .filter((line) => FRAME.test(line))
    .slice(0, MAX_FRAMES)
    .map((line) => line.trim());
}

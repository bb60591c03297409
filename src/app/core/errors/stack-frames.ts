/** Matches a frame: "    at place" in Android's web view, "name@place" on iOS. Other lines are the message. */
const FRAME = /^\s+at |@(\S+:\d+:\d+|\[native code\])$/;
const MAX_FRAMES = 20;

/** Returns the stack of an error without its message: up to 20 lines, the innermost call first. */
export function stackFrames(error: unknown): string[] {
  const { stack = '' } = Object(error) as Partial<Error>;
  return stack
    .split('\n')
    .filter((line) => FRAME.test(line))
    .slice(0, MAX_FRAMES)
    .map((line) => line.trim());
}

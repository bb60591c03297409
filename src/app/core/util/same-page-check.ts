/**
 * Returns a function that checks whether the customer is still at the current URL. Call it before a late response opens or
 * closes something:
 *
 *     const isHere = createSamePageCheck();
 *     request.subscribe(() => isHere() && openPage(…));
 *
 * Compares URLs, not pages, because a sign-in in between creates the page again.
 */
export function createSamePageCheck(): () => boolean {
  const { href } = location;
  return () => location.href === href;
}

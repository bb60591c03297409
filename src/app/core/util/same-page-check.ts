/**
 * Remembers where the customer is when she asks for something. An answer opens, closes or leads somewhere only while she is
 * still there:
 *
 *     const isHere = fromHere();
 *     request.subscribe(() => isHere() && openPage(…));
 *
 * What is in sight doesn't tell, since a sign-in on the way draws that anew.
 */
export function createSamePageCheck(): () => boolean {
  const { href } = location;
  return () => location.href === href;
}

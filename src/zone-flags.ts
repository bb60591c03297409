/**
 * Prevents that Zone.js patches the `on…` properties of all elements, which takes time at each start. The app doesn't use them:
 * change detection is triggered by templates, `addEventListener` and promises, which are still patched.
 */
(globalThis as Record<string, unknown>)['__Zone_disable_on_property'] = true;

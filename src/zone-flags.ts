/**
 * Zone.js would wrap the `on…` properties of all elements at each start. What refreshes the screen here comes by
 * templates, `addEventListener` and promises, which stay wrapped.
 */
(globalThis as Record<string, unknown>)['__Zone_disable_on_property'] = true;

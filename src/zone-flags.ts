/**
 * Zone.js would wrap all `on…` properties of all elements, which holds up the start for as long as a request. Nothing
 * here needs them: events are listened to by `addEventListener` and templates.
 */
(globalThis as Record<string, unknown>)['__Zone_disable_on_property'] = true;

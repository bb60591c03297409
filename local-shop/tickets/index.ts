/**
 * Customer service: `desk.ts` manages the tickets as `state.service`, `records.ts` converts them for the app,
 * `attachments.ts` serves their files.
 */
export { attachments } from './attachments';
export { type NewAttachment, ServiceDesk } from './desk';
export { lastMessageOf } from './ticket';

/**
 * What customers write to the shop, and what it answers. `desk.ts` keeps it all as `state.service`, `answers.ts` tells it in
 * the customer's language, and `attachments.ts` serves the files.
 */
export { attachments } from './attachments';
export { type NewAttachment, ServiceDesk } from './desk';
export { lastMessageOf } from './ticket';

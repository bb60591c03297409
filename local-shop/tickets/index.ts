/** Customer service: `desk.ts` manages the tickets as `state.service`, `records.ts` converts them for the app. */
export { attachments } from './attachments';
export { type NewAttachment, ServiceDesk } from './desk';
export { lastMessageOf } from './ticket';

import { type Call, Refusal, type Routes } from '../call';
import type { NewAttachment } from '../tickets';
import { messageRecord, ticketSummaryRecord } from '../tickets/records';

const PAGE_SIZE = 20;
/** For the service endpoints, state 0 means success. */
const done = { state: 0 };
const refused = { state: 1 };

/** Returns the uploaded photos in the request, or undefined if one is unknown. */
function attachmentsOf({ state, body }: Call): NewAttachment[] | undefined {
  const keys: string[] = body.fileTemps ?? [];
  const photos = keys.map((key) => state.savedItems.uploadedPhotos.get(key));
  if (photos.includes(undefined)) return undefined;
  return photos.map((photo, i) => ({
    name: { text: body.fileNames[i].replace(/\.jpg$/, '') },
    extension: '.jpg',
    bytes: Buffer.from(photo!, 'base64'),
  }));
}

function listTickets({ state, customer, query, lang }: Call) {
  const { subject = '', categoryId, currentPage } = query;
  const page = Number(currentPage) || 1;
  return state.service
    .of(customer?.id)
    .filter((ticket) => !Number(categoryId) || ticket.categoryId === Number(categoryId))
    .map((ticket) => ticketSummaryRecord(ticket, lang))
    .filter((ticket) => ticket.subject.toLowerCase().includes(subject.trim().toLowerCase()))
    .slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE);
}

/** Returns the messages of a ticket, newest first, and marks them as read. */
function readTicket({ state, customer, query, lang }: Call) {
  const ticket = state.service.find(query['ticketId'], customer?.id);
  if (!ticket) throw new Refusal(403);
  for (const message of ticket.messages) message.isUnread = false;
  return ticket.messages.map((message) => messageRecord(message, ticket, lang)).reverse();
}

function openTicket(call: Call) {
  const { state, customer, body } = call;
  const files = attachmentsOf(call);
  if (!customer || !files || !body.categoryId || !body.subject || !body.content) return refused;
  const ticket = state.service.openTicket(customer.id, body.categoryId, { text: body.subject });
  state.service.addCustomerMessage(ticket, body.content, files);
  return { ...done, data: ticket.id };
}

/** Adds a message to a ticket. Creates the ticket if the message has none. */
function reply(call: Call) {
  const { state, customer, body, lang } = call;
  const files = attachmentsOf(call);
  if (!customer || !files || (!body.body && !files.length)) throw new Refusal(400);
  const known = state.service.find(body.ticketId, customer.id);
  if (body.ticketId && !known) throw new Refusal(403);
  const ticket = known ?? state.service.openTicket(customer.id, 0, { text: body.body ?? '' });
  return messageRecord(state.service.addCustomerMessage(ticket, body.body, files), ticket, lang);
}

export const serviceRoutes: Routes = {
  'GET ticket/ticketlist': listTickets,
  'GET ticket/ticketDetail': readTicket,
  'POST ticket/addTicket': openTicket,
  'POST ticket/addTicketReply': reply,
  // one URL each for the English, German, French, Russian, Spanish, Japanese and Italian site
  'GET ticket/ticketAttachmentPre': () => Array(7).fill('{shop}/'),
  'POST ticket/saveTicketAttachmentRecord': ({ state, customer, body }) => {
    const file = state.service.fileOf(body.attachmentId, customer?.id);
    if (file) file.isDownloaded = true;
  },

  'POST help/saveHelpUs': (call) => {
    const { state, body } = call;
    const files = attachmentsOf(call);
    const { email, content, aboutProduct, aboutMedia } = body;
    if (!email || !files || (!content && !files.length) || aboutProduct === aboutMedia) return refused;
    state.service.contactMessages.push({ email, content, photos: files.map(({ bytes }) => bytes) });
    return done;
  },
  'POST index/cancelMail': ({ state, body }) => {
    if (!body.email) return refused;
    state.service.unsubscribed.add(body.email);
    return done;
  },
};

import { TicketReply } from '../../../core/records/ticket';
import { PhotoUploads } from '../../../shared/camera/photo-uploads';
import { Draft } from '../drafts.service';

/** Unsent reply to a ticket. Text and photos are sent as separate messages. */
export interface Reply extends Draft {
  text: string;
  photos: PhotoUploads;
  /** Messages that were sent since the conversation was loaded. */
  sent: TicketReply[];
  /**
   * Set while it is unknown whether the last message has arrived: ids of the messages that existed before. The sent
   * message has another id.
   */
  knownMessageIds?: Set<TicketReply['id']>;
}

/** Whether the customer has written the message. */
export const isMine = ({ replyType }: Pick<TicketReply, 'replyType'>): boolean =>
  ['Customer', 'TicketCenter'].includes(replyType);

const normalize = (text: string) => text.trim().replace(/\s+/g, ' ');

/**
 * Removes from the draft the text and photos that the server has received although the response was lost. Does nothing while
 * a message is being sent.
 */
export function removeDelivered(reply: Reply, messages: TicketReply[]): void {
  const { knownMessageIds: knownIds, photos } = reply;
  if (!knownIds || reply.isSending) return;
  const added = messages.filter((message) => isMine(message) && !knownIds.has(message.id));
  const files = new Set(added.flatMap(({ attachments }) => attachments ?? []).map(({ fileName }) => fileName));
  const deliveredPhotos = photos.uploaded.filter(({ fileName }) => files.has(fileName));
  const isTextDelivered = added.some(({ body }) => body && normalize(body) === normalize(reply.text));
  if (!isTextDelivered && !deliveredPhotos.length) return;
  reply.knownMessageIds = undefined;
  if (isTextDelivered) reply.text = '';
  photos.remove(...deliveredPhotos);
}

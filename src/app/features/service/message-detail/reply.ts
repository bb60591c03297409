import { TicketReply } from '../../../core/records/ticket';
import { PhotoUploads } from '../../../shared/camera/photo-uploads';
import { Draft } from '../drafts.service';

/** What the customer writes under a conversation. Text and photos go in messages of their own. */
export interface Reply extends Draft {
  text: string;
  photos: PhotoUploads;
  /** Messages that the shop has taken since the conversation was loaded. */
  sent: TicketReply[];
  /** An answer was lost: the messages that there were before, by their ids. */
  knownMessageIds?: Set<TicketReply['id']>;
}

export const isMine = ({ replyType }: Pick<TicketReply, 'replyType'>): boolean =>
  ['Customer', 'TicketCenter'].includes(replyType);

const plain = (text: string) => text.trim().replace(/\s+/g, ' ');

/** Takes out of the reply what has arrived although the answer was lost. Until then `before` stays. */
export function removeDelivered(reply: Reply, messages: TicketReply[]): void {
  const { knownMessageIds: before, photos } = reply;
  if (!before || reply.isSending) return;
  const added = messages.filter((message) => isMine(message) && !before.has(message.id));
  const files = new Set(added.flatMap(({ attachments }) => attachments ?? []).map(({ fileName }) => fileName));
  const shown = photos.uploaded.filter(({ fileName }) => files.has(fileName));
  const isSaid = added.some(({ body }) => body && plain(body) === plain(reply.text));
  if (!isSaid && !shown.length) return;
  reply.knownMessageIds = undefined;
  if (isSaid) reply.text = '';
  photos.remove(...shown);
}

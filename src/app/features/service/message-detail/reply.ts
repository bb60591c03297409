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
  before?: Set<TicketReply['id']>;
}

export const isMine = ({ replyType }: Pick<TicketReply, 'replyType'>): boolean =>
  ['Customer', 'TicketCenter'].includes(replyType);

const plain = (text: string | null) => text?.trim().replace(/\s+/g, ' ');

/** Takes out of the reply what has arrived although the answer was lost. */
export function settle(reply: Reply, messages: TicketReply[]): void {
  const { before, photos } = reply;
  if (!before || reply.isUnderWay) return;
  reply.before = undefined;
  const arrived = messages.filter((message) => isMine(message) && !before.has(message.id));
  if (arrived.some(({ body }) => plain(body) === plain(reply.text))) reply.text = '';
  const files = new Set(arrived.flatMap(({ attachments }) => attachments ?? []).map(({ fileName }) => fileName));
  photos.remove(...photos.arrived.filter(({ fileName }) => files.has(fileName)));
}

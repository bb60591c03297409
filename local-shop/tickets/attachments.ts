import type { FastifyInstance } from 'fastify';
import type { ShopState } from '../state';

const MIME_TYPES: Record<string, string> = { '.jpg': 'image/jpeg', '.pdf': 'application/pdf' };

interface FileRequest {
  Querystring: { id: string; customerId: string };
}

/** Serves the attachments of tickets, like the web sites. */
export async function attachments(server: FastifyInstance, { state }: { state: ShopState }): Promise<void> {
  server.get<FileRequest>('customer/downTicket.do', ({ query }, reply) => {
    const file = state.service.fileOf(query.id, Number(query.customerId));
    if (!file) return reply.code(404).send();
    return reply.type(MIME_TYPES[file.extension] ?? 'application/octet-stream').send(file.bytes);
  });
}

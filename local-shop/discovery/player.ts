import type { FastifyInstance, FastifyReply } from 'fastify';
import { instructions } from './projects';
import { coverOf } from './videos';

/** Sends a page with a video player. All videos show the same film after their own cover. */
function sendPlayer(reply: FastifyReply, id: string, pictures: string): FastifyReply {
  const cover = coverOf(id);
  if (!cover) return reply.code(404).send();
  return reply.type('text/html').send(`<!doctype html>
    <title>Video</title>
    <style>
      body { margin: 0; background: #000 }
      video { display: block; width: 100vw; height: 100vh; object-fit: cover }
    </style>
    <video src="${pictures}/beading.webm" poster="${pictures}/${cover}.webp" autoplay muted loop controls playsinline></video>`);
}

/** Serves the video players and the projects' instructions. */
export async function discoveryFiles(server: FastifyInstance): Promise<void> {
  server.get<{ Params: { id: string } }>('film/:id', ({ params }, reply) =>
    sendPlayer(reply, params.id, '../pictures'),
  );
  // phones that can't embed videos of other hosts use this page of the shop itself
  server.get<{ Querystring: { v: string } }>('static/www/ytb.html', ({ query }, reply) =>
    sendPlayer(reply, query.v, '../../pictures'),
  );
  server.get<{ Params: { file: string } }>('projects/:file', ({ params }, reply) => {
    const file = instructions(params.file);
    return file ? reply.type('application/pdf').send(file) : reply.code(404).send();
  });
}

import type { FastifyInstance } from 'fastify';
import { productById } from './products';

const SECONDS_PER_PICTURE = 4;

/** Serves the video player of a product page. The "video" zooms into the product's pictures. */
export async function videoServer(server: FastifyInstance): Promise<void> {
  server.get<{ Params: { id: string } }>('/:id', ({ params }, reply) => {
    // start with the second picture, because the page already shows the first one
    const [first, ...others] = productById(params.id)?.pictures ?? [];
    const pictures = [...others, first];
    const shots = pictures.map(
      (file, i) => `<img src="../pictures/${file}" style="animation-delay:${i * SECONDS_PER_PICTURE}s" alt="">`,
    );
    return reply.type('text/html').send(`<!doctype html>
      <title>Video</title>
      <style>
        body { margin: 0; background: #000; overflow: hidden }
        img { position: absolute; width: 100vw; height: 100vh; object-fit: cover; opacity: 0;
              animation: shot ${pictures.length * SECONDS_PER_PICTURE}s linear infinite }
        @keyframes shot {
          0% { opacity: 0; transform: none } 4%, ${100 / pictures.length}% { opacity: 1 }
          ${100 / pictures.length + 4}% { opacity: 0; transform: scale(1.2) } 100% { opacity: 0 }
        }
      </style>
      ${shots.join('')}`);
  });
}

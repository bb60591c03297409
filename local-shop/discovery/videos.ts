import {
  type InspirationVideo,
  type InspirationVideoDetail,
  type InspirationVideos,
  VideoType,
} from '../../src/app/core/records/discovery';
import type { Call } from '../call';
import { pictureUrl } from '../catalogue';
import { dateIn } from '../dates';
import { translate } from '../translations';
import { productCards, productsWithQty } from './materials';

const TUTORIAL_TYPE = 1;
const HOW_TO_TYPE = 2;

/** Title, cover picture, materials and tools of a video. */
type VideoPlan = [string, string, string[], string[]?];

const TUTORIALS: VideoPlan[] = [
  [
    'Daisy chain in ten minutes',
    'made-daisy-bracelet',
    ['seed-11-white', 'seed-11-sunflower', 'nylon-thread-royal-blue'],
    ['needles', 'scissors'],
  ],
  [
    'A charm bracelet from one meter of chain',
    'made-charm-bracelet',
    ['chain-paperclip-gold', 'charm-star-gold', 'enamel-evil', 'charm-heart-gold', 'jump-rings-gold'],
    ['plier-set'],
  ],
  ['Summer colors to stack', 'made-heishi-stack', ['clay-heishi-sorbet-mix', 'elastic-clear'], ['scissors', 'glue']],
  ['Gold hoops with a touch of sea', 'made-amazonite-hoops', ['hoops-gold', 'gem-amazonite', 'pearl-potato-white']],
  [
    'Knotting pearls like a professional',
    'made-pearl-heart-necklace',
    ['pearl-potato-white', 'charm-heart-gold', 'nylon-thread-fuchsia'],
    ['tweezers', 'bead-mat'],
  ],
  ['A name in letter beads', 'made-letter-bracelet', ['letter-cubes', 'seed-kit', 'elastic-clear'], ['scissors']],
  ['One stone on a long chain', 'made-amethyst-point-necklace', ['point-amethyst', 'chain-cable-gold'], ['plier-set']],
  [
    'Big wooden beads for a summer evening',
    'made-wood-necklace',
    ['wood-round-natural', 'wood-color', 'cotton-cord-natural'],
  ],
];

const HOW_TOS: VideoPlan[] = [
  ['How to open a jump ring without bending it', 'plier-set', ['jump-rings-gold', 'jump-rings-silver'], ['plier-set']],
  ['Which thread for which bead?', 'bead-mat', ['nylon-thread-royal-blue', 'elastic-clear', 'cotton-cord-natural']],
  ['How to crimp so that it holds', 'crimp-tubes-silver', ['crimp-tubes-silver'], ['plier-set']],
  ['Turning a perfect loop', 'head-pins-gold', ['head-pins-gold'], ['tool-round', 'tool-cutter']],
  ['Tying off elastic cord', 'elastic-clear', ['elastic-clear'], ['glue', 'scissors']],
  ['Sorting beads and finding them again', 'storage-box', ['storage-box', 'seed-kit']],
  ['Closing a clasp with one hand', 'toggle-gold', ['toggle-gold', 'magnetic', 'lobster-gold']],
  ['What the hole size tells you', 'seed-11-turquoise', []],
];

const CUSTOMER_VIDEOS: VideoPlan[] = [
  ['My first market stall', 'earring-cards', ['earring-cards', 'organza-bag-lilac', 'hang-tags']],
  ['Three bracelets against the evil eye', 'made-evil-eye-bracelet', ['evil-eye-round-cobalt-blue', 'spacer-fluted']],
  ['Green drops for a red dress', 'made-emerald-drop-earrings', ['glass-round-emerald', 'ear-wires-gold']],
  ['Packed with love', 'gift-box-blush', ['gift-box-blush', 'gift-box-kraft', 'ribbon-blush']],
  ['Shells from the beach bag', 'made-cowrie-anklet', ['cowrie', 'gem-turquoise', 'cotton-cord-teal']],
  ['Malachite and a small sun', 'made-malachite-necklace', ['gem-malachite', 'charm-sun', 'toggle-gold']],
  ['A calm evening with amethyst', 'made-amethyst-chip-bracelet', ['chips-amethyst', 'elastic-clear']],
  ['Keys that nobody loses', 'made-butterfly-key-ring', ['split-rings', 'enamel-butterfly', 'glass-round-sapphire']],
];

const AUTHORS = ['Ida Brandt', 'Nora Fields', 'Paul Renard', 'Mio Tanaka'];

const videos = [TUTORIALS, HOW_TOS, CUSTOMER_VIDEOS].flatMap((plans, kind) =>
  plans.map(([title, picture, materials, tools = []], i) => ({
    id: 701 + 100 * kind + i,
    type: [TUTORIAL_TYPE, HOW_TO_TYPE, VideoType.Red][kind],
    title,
    picture,
    materials,
    tools,
    author: AUTHORS[i % AUTHORS.length],
    age: 1 + 5 * i + kind,
    likes: (i * 53 + kind * 17) % 97,
  })),
);
type Video = (typeof videos)[number];

const find = (id: string | number | undefined) => videos.find((video) => video.id === Number(id));

const likesOf = ({ id, likes }: Video, { state }: Call) => likes + state.likedVideos.count(id);

/** Returns the number of likes, or undefined if the video doesn't exist. */
export function videoLikes(id: string | undefined, call: Call): number | undefined {
  const video = find(id);
  return video && likesOf(video, call);
}

const videoCard = (video: Video, call: Call): InspirationVideo => ({
  id: video.id,
  img: pictureUrl(`${video.picture}.webp`),
  title: translate(video.title, call.lang),
  url: `{films}/film/${video.id}`,
  type: video.type,
  createTime: `${dateIn(-video.age)} 09:00:00`,
  isFavorited: call.state.likedVideos.has(call.customer?.id, video.id),
  likeCount: likesOf(video, call),
});

export function videoLists(call: Call): InspirationVideos {
  const of = (type: number) => videos.filter((video) => video.type === type).map((video) => videoCard(video, call));
  return { creativeTutorialsList: of(TUTORIAL_TYPE), howToUserList: of(HOW_TO_TYPE), redVideoList: of(VideoType.Red) };
}

export function videoDetail(id: string, call: Call): InspirationVideoDetail | undefined {
  const video = find(id);
  if (!video) return undefined;
  const { materials, tools, author } = video;
  const { url, title, createTime } = videoCard(video, call);
  const products =
    video.type === VideoType.Red
      ? { author, redProducts: productsWithQty(materials, call) }
      : { materialsProducts: productsWithQty(materials, call), toolsProducts: productsWithQty(tools, call) };
  return { url, title, createTime, ...products };
}

export const savedVideo = (id: number, call: Call) => {
  const video = find(id)!;
  return {
    videoVo: videoCard(video, call),
    vos: productCards([...video.materials, ...video.tools], call),
    allDisplay: false,
  };
};

/** Returns the picture that the player shows until the film is loaded. */
export const coverOf = (id: string) => find(id)?.picture;

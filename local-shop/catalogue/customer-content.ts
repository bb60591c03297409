import type { CustomerImage, FeaturedReview, ProductQuestion } from '../../src/app/core/records/product-detail';
import { dateIn } from '../dates';
import { translate } from '../translations';
import { baseProducts, pictureUrl } from './base-products';
import type { Product } from './product';
import type { SavedItems } from './saved-items';
import { pick, seededRandom, shuffle } from './seeded-random';

/** Reviews, questions and photos of customers. */

const CUSTOMER_NAMES = [
  'Ingrid B.',
  'Noor',
  'Camille R.',
  'Tomasz',
  'Beatriz',
  'Yuki',
  'Greta M.',
  'Olga',
  'Rosa P.',
  'Elin',
];

const GOOD_REVIEWS = [
  'The color is exactly as in the picture, maybe even deeper. I have ordered twice already.',
  'Very even, hardly any that I had to sort out.',
  'Well packed. I made earrings the same evening and sold both pairs at the market.',
  'Good quality for the price. A few are slightly smaller than the rest, which does not bother me.',
  'My daughter and I were busy with them all afternoon. Lovely.',
  'I have bought these for years, and the color still matches my old stock.',
  'They feel like much more than they cost.',
  'Beautiful! Please never stop making this color.',
  'Delivery took eleven working days to Norway. The goods themselves are perfect.',
  'No scratches after two months of wearing the bracelet every day.',
  'Exactly what I was looking for, and the package was fuller than promised.',
  'Fine for everyday pieces. For a special order I would take the better grade.',
  'I was not sure about the size, so I ordered one package first. Now I have ten.',
  'My customers ask for these by name.',
  'Photographs cannot show how nice they are in the sun.',
];

const BAD_REVIEWS = [
  'Smaller than I thought. Please measure before you order.',
  'The color is nice, but about one in ten had a scratch.',
  'Two were missing in the package. Customer service sent them at once.',
  'A bit dull compared with the picture. Usable, though.',
];

const QUESTIONS: [question: string, answer: string][] = [
  [
    'Does the color come off when it gets wet?',
    'No. All the same, take your jewelry off before swimming: salt and chlorine dull any finish.',
  ],
  [
    'How many do I need for a bracelet?',
    'Divide the length of the bracelet by the size of one, and add two spare ones.',
  ],
  [
    'Can you send more than the largest package?',
    'Yes, {0} delivers any quantity within three weeks. Please write to us.',
  ],
  ['Is it safe for children?', 'Small parts are not meant for children under three.'],
  [
    'Will the next batch have the same color?',
    'We compare each batch with a sample. Please order enough for one piece of work, small differences happen.',
  ],
];

/** Returns the reviews with a text, newest first. Most reviews have only stars. */
export function reviewsOf({ id, reviews, star = 0 }: Product, lang: string): FeaturedReview[] {
  const complaints = star < 3.5 ? BAD_REVIEWS : shuffle(BAD_REVIEWS, `rare ${id}`).slice(0, 1);
  const texts = [...complaints, ...(star < 3.5 ? GOOD_REVIEWS.slice(0, 3) : GOOD_REVIEWS)];
  const people = shuffle(CUSTOMER_NAMES, `people ${id}`);
  return shuffle(texts, `reviews ${id}`)
    .slice(0, Math.ceil(reviews / 8))
    .map((text, index) => {
      const key = `${text} ${id}`;
      const score = BAD_REVIEWS.includes(text) ? 2 : 4;
      return {
        fullName: people[index % people.length],
        orderId: 20_400_000 + Math.floor(900_000 * seededRandom(`order ${key}`)),
        addDate: dateIn(-Math.ceil(4 + 30 * (index + seededRandom(`date ${key}`)))),
        qualityScore: score + Math.round(seededRandom(`quality ${key}`)),
        shipmentScore: 3 + Math.round(2 * seededRandom(`shipment ${key}`)),
        serviceScore: 4 + Math.round(seededRandom(`service ${key}`)),
        fullComment: translate(text, lang),
      };
    });
}

/** Returns the questions about a product, the customer's own ones first. */
export function questionsOf(product: Product, savedItems: SavedItems, lang: string): ProductQuestion[] {
  const key = `questions ${product.id}`;
  const people = shuffle(CUSTOMER_NAMES, key);
  const others = shuffle(QUESTIONS, key)
    .slice(0, Math.floor((QUESTIONS.length + 1) * seededRandom(key)))
    .map(([question, answer], place) => ({
      question: translate(question, lang),
      customerName: people[place],
      createDate: dateIn(-9 - 40 * place),
      answer: translate(answer, lang, product.supplier.name),
    }));
  return [...savedItems.questions.filter(({ productId }) => productId === product.id), ...others];
}

/** Returns photos of customers: their own ones, finished pieces made with the product, and sometimes other pieces. */
export function photosOf({ base, id }: Product, savedItems: SavedItems): CustomerImage[] {
  const finished = baseProducts.filter(({ kind }) => kind === 'finished');
  const made = finished.filter(({ made_with }) => made_with?.includes(base.file));
  const others = seededRandom(`photos ${id}`) < 0.5 ? shuffle(finished, `photos ${id}`).slice(0, 6) : [];
  const own = savedItems.ownPhotos.filter(({ productId }) => productId === id);
  const shown = [...new Set([...made, ...others])].map((piece) => {
    const photo = id * 100 + finished.indexOf(piece);
    const isMyLike = savedItems.likedPhotos.has(photo);
    return {
      id: photo,
      imageName: pictureUrl(piece.file),
      bigImageName: pictureUrl(piece.file),
      customerName: pick(CUSTOMER_NAMES, `photo ${photo}`),
      likeCount: likesOf(photo) + (isMyLike ? 1 : 0),
      isMyLike,
    };
  });
  return [...own, ...shown];
}

/** Returns the number of likes from other customers. */
export const likesOf = (photo: number) => Math.floor(60 * seededRandom(`likes ${photo}`) ** 2);

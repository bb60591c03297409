import type {
  InspirationProject,
  InspirationProjectDetail,
  InspirationProjectRef,
} from '../../src/app/core/records/discovery';
import type { Call } from '../call';
import { pictureUrl, products } from '../catalogue';
import { baseProducts } from '../catalogue/base-products';
import { dateIn } from '../dates';
import { pdf } from '../tickets/pdf';
import { translate } from '../translations';
import { productCards, productsWithQty } from './materials';

export interface Project {
  id: number;
  name: string;
  /** Picture names. The first one is shown on the card. */
  pictures: string[];
  level: string;
  minutes: number;
  occasions: string[];
  /** Picture names of the products needed. */
  materials: string[];
  tools: string[];
  /** Number of likes at the start. */
  likes: number;
  age: number;
}

const STRINGING = ['scissors', 'glue', 'bead-mat'];
const WIRE = ['plier-set', 'tool-cutter', 'tweezers'];

/** Name, picture, level, minutes, materials and tools of projects that are not a finished piece of the shop. */
const OTHER_PROJECTS: [string, string, string, number, string[], string[]][] = [
  [
    'Gift Box for Small Treasures',
    'gift-box-blush',
    'Beginner',
    10,
    ['gift-box-blush', 'ribbon-burgundy', 'hang-tags'],
    ['scissors'],
  ],
  [
    'Earring Cards for a Market Stall',
    'earring-cards',
    'Beginner',
    15,
    ['earring-cards', 'ear-studs', 'organza-bag-rose'],
    [],
  ],
  [
    'A Compartment for Every Bead',
    'storage-box',
    'Beginner',
    45,
    ['storage-box', 'seed-kit', 'hang-tags'],
    ['tweezers'],
  ],
  [
    'Agate Slice in Gold Wire',
    'agate-slice',
    'Advanced',
    90,
    ['agate-slice', 'craft-wire-gold', 'chain-curb-gold'],
    WIRE,
  ],
];

const OCCASIONS = [['Everyday', 'Gift'], ['Party'], ['Summer'], ['Wedding', 'Gift'], ['Everyday']];
const nameOf = (file: string) => file.replace(/\.webp$/, '');
/** Converts a text such as "1 h 15 min" to minutes. */
const minutesIn = (time: string) =>
  60 * Number(/(\d+) h/.exec(time)?.[1] ?? 0) + Number(/(\d+) min/.exec(time)?.[1] ?? 0);

/** All projects, newest first: one for each finished piece of the shop, then the others. */
export const projects: Project[] = [
  ...baseProducts
    .filter(({ kind }) => kind === 'finished')
    .map(({ name, file, properties, made_with = [] }) => {
      const materials = made_with.map(nameOf);
      const isStrung = materials.some((each) => /elastic|cord|thread/.test(each));
      const tools = isStrung ? STRINGING : WIRE;
      const minutes = minutesIn(properties['Time']);
      return { name, pictures: [nameOf(file), ...materials], level: properties['Level'], minutes, materials, tools };
    }),
  ...OTHER_PROJECTS.map(([name, picture, level, minutes, materials, tools]) => ({
    name,
    pictures: [picture],
    level,
    minutes,
    materials,
    tools,
  })),
].map((project, i) => ({
  ...project,
  id: 301 + i,
  occasions: OCCASIONS[i % OCCASIONS.length],
  // some projects have no likes yet
  likes: i % 6 === 4 ? 0 : (i * 37) % 113,
  age: 2 + 4 * i,
}));

const find = (id: string | number | undefined) => projects.find((project) => project.id === Number(id));
const cover = ({ pictures }: Project) => pictureUrl(`${pictures[0]}.webp`);

const likesRecord = ({ id, likes }: Project, { state, customer }: Call) => ({
  customerLike: state.likedProjects.has(customer?.id, id),
  likeCount: likes + state.likedProjects.count(id),
});

/** Returns the number of likes, or undefined if the project doesn't exist. */
export function projectLikes(id: string | undefined, call: Call): number | undefined {
  const project = find(id);
  return project && likesRecord(project, call).likeCount;
}

export const projectCard = (project: Project, call: Call): InspirationProject => ({
  id: project.id,
  mainImage: cover(project),
  proName: translate(project.name, call.lang),
  proNameLocal: translate(project.name, call.lang),
  updateTime: dateIn(-project.age),
  ...likesRecord(project, call),
});

const reference = (project: Project, call: Call): InspirationProjectRef => ({
  proId: project.id,
  proNameLocal: translate(project.name, call.lang),
  mainPicPath: cover(project),
  updateTimeLocal: dateIn(-project.age),
  ...likesRecord(project, call),
});

/** Every fourth project uses this discontinued product. */
const discontinuedProduct = products.find(({ discontinued, listed }) => discontinued && listed)!;

export function projectDetail(id: string, call: Call): InspirationProjectDetail | undefined {
  const project = find(id);
  if (!project) return undefined;
  const { name, pictures, level, minutes, materials, tools } = project;
  const at = projects.indexOf(project);
  const next = (from: number, to: number) =>
    [...projects, ...projects].slice(at + from, at + to).map((each) => reference(each, call));
  return {
    id: project.id,
    project: {
      id: project.id,
      level,
      craftTime: minutes,
      ocassionLocal: project.occasions.map((occasion) => translate(occasion, call.lang)).join(', '),
      shareUrl: `https://www.zorvani.test/projects/${project.id}.html`,
      ...likesRecord(project, call),
    },
    pics: pictures.map((picture) => ({ picPath: pictureUrl(`${picture}.webp`) })),
    // projects with boxes and cards have no instructions
    pdfDownLoadUrl: tools.length > 1 ? `{shop}/projects/${name}.pdf` : undefined,
    relatedProjects: tools.length > 1 ? next(5, 9) : [],
    viewsProjects: next(1, 5),
    myprods: productsWithQty(materials, call, at % 4 ? [] : [discontinuedProduct]),
    tools: productsWithQty(tools, call),
  };
}

/** Returns a liked project with its materials. The materials of boxes and cards are hidden. */
export const savedProject = (id: number, call: Call) => {
  const project = find(id)!;
  return {
    inspirProject: projectCard(project, call),
    vos: productCards([...project.materials, ...project.tools], call),
    allDisplay: project.tools.length < 2,
  };
};

/** Returns the PDF with the instructions. The file is named after the project's English name. */
export const instructions = (file: string): Buffer | undefined => {
  const project = projects.find(({ name }) => `${name}.pdf` === file);
  return project && pdf(project.name);
};

/** Colour names by the upper end of their range of hues, in degrees. */
const HUE_NAMES: [end: number, name: string][] = [
  [12, 'Red'],
  [38, 'Orange'],
  [68, 'Yellow'],
  [165, 'Green'],
  [195, 'Turquoise'],
  [250, 'Blue'],
  [290, 'Purple'],
  [342, 'Pink'],
  [360, 'Red'],
];

const METALS = /Rose Gold|Gold|Silver|Copper|Bronze|Steel/;

/** Returns the basic colour to filter by: "Emerald" is green, "Antique Silver" silver. */
export function colourFamily({ name, hex }: { name: string; hex: string }): string {
  if (/Mix|Multi|Rainbow|Set|Colors|Candy|&/.test(name)) return 'Multicolor';
  const metal = METALS.exec(name)?.[0];
  if (metal) return metal === 'Steel' ? 'Silver' : metal;

  const [red, green, blue] = [1, 3, 5].map((at) => parseInt(hex.slice(at, at + 2), 16) / 255);
  const brightness = Math.max(red, green, blue);
  const spread = brightness - Math.min(red, green, blue);
  if (brightness < 0.25) return 'Black';
  if (spread < 0.12) return brightness > 0.85 ? 'White' : 'Gray';

  const sector =
    brightness === red
      ? (green - blue) / spread
      : brightness === green
        ? 2 + (blue - red) / spread
        : 4 + (red - green) / spread;
  const hue = (sector * 60 + 360) % 360;
  const earthy = hue > 12 && hue < 50;
  if (earthy && brightness < 0.72) return 'Brown';
  if (earthy && spread < 0.45) return 'Beige';
  if (!earthy && brightness > 0.6 && spread < 0.5 && (hue <= 12 || hue > 342)) return 'Pink';
  return HUE_NAMES.find(([end]) => hue <= end)![1];
}

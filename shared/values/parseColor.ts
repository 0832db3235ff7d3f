/** Hue in degrees, saturation and lightness from 0 to 1. */
type HslColor = { h: number; s: number; l: number };

/** Reads a hex colour or an rgb colour in plain numbers; null for any other text. */
export function parseColor(text: string): HslColor | null {
  const [r, g, b] = (hexChannels(text.trim()) ?? rgbChannels(text.trim()) ?? []).map((channel) => channel / 255);
  if (r === undefined || g === undefined || b === undefined) return null;
  const max = Math.max(r, g, b);
  const min = Math.min(r, g, b);
  const range = max - min;
  const l = (max + min) / 2;
  if (range === 0) return { h: 0, s: 0, l };
  let sixth = (r - g) / range + 4;
  if (max === r) sixth = (g - b) / range;
  else if (max === g) sixth = (b - r) / range + 2;
  return { h: (sixth * 60 + 360) % 360, s: range / (1 - Math.abs(2 * l - 1)), l };
}

function hexChannels(text: string): number[] | null {
  const [, digits] = /^#([\da-f]{3}|[\da-f]{6})$/i.exec(text) ?? [];
  if (digits === undefined) return null;
  const pairs = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits;
  return [0, 2, 4].map((at) => Number.parseInt(pairs.slice(at, at + 2), 16));
}

function rgbChannels(text: string): number[] | null {
  const [, inside] = /^rgba?\(([^)]*)\)$/i.exec(text) ?? [];
  if (inside === undefined) return null;
  const channels = inside
    .split(/[\s,/]+/)
    .filter((piece) => piece !== '')
    .slice(0, 3)
    .map(Number);
  return channels.every(Number.isFinite) ? channels : null;
}

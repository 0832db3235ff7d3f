import { crc32, deflateSync } from 'node:zlib';
import { glyphs } from './glyphs';

type Canvas = {
  fill(x: number, y: number, width: number, height: number, color: number): void;
  write(x: number, y: number, text: string, color: number): void;
  png(): Buffer;
};

/** A picture of a few colours, each named by its place in the palette; it begins filled with the first. */
export function createCanvas(width: number, height: number, palette: readonly string[]): Canvas {
  // PNG begins every row with the byte of its filter; 0 is none.
  const stride = width + 1;
  const pixels = Buffer.alloc(stride * height);
  const canvas: Canvas = {
    fill(x, y, w, h, color) {
      const [left, right] = [clamp(x, width), clamp(x + w, width)];
      const bottom = clamp(y + h, height);
      for (let row = clamp(y, height); row < bottom; row += 1) {
        pixels.fill(color, row * stride + 1 + left, row * stride + 1 + right);
      }
    },
    write(x, y, text, color) {
      for (const [place, columns] of glyphs(text).entries()) {
        for (const [column, bits] of columns.entries()) {
          for (let row = 0; row < 7; row += 1) {
            if (bits & (1 << row)) canvas.fill(x + (place * 6 + column) * 2, y + row * 2, 2, 2, color);
          }
        }
      }
    },
    png() {
      const header = Buffer.alloc(13);
      header.writeUInt32BE(width, 0);
      header.writeUInt32BE(height, 4);
      // Eight bits a pixel, each a place in the palette.
      header.set([8, 3], 8);
      return Buffer.concat([
        Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
        chunk('IHDR', header),
        chunk('PLTE', Buffer.from(palette.join(''), 'hex')),
        chunk('IDAT', deflateSync(pixels, { level: 4 })),
        chunk('IEND', Buffer.alloc(0)),
      ]);
    },
  };
  return canvas;
}

function clamp(value: number, limit: number): number {
  return Math.max(0, Math.min(limit, Math.round(value)));
}

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data]);
  const framed = Buffer.alloc(body.length + 8);
  framed.writeUInt32BE(data.length, 0);
  body.copy(framed, 4);
  framed.writeUInt32BE(crc32(body), body.length + 4);
  return framed;
}

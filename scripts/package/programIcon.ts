import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Data } from 'resedit';
import { browserPaths } from '../../main/platform/browser/browserPaths';
import { launchBrowser } from '../../main/platform/browser/launchBrowser';

/** What Windows shows somewhere, from the title bar to the largest tiles: it would blur any other size. */
const SIZES = [16, 20, 24, 32, 40, 48, 64, 128, 256];

/** The program's icon as a Windows icon file, drawn from the page's own. */
export async function programIcon(svgFile: string): Promise<Uint8Array> {
  const picture = `data:image/svg+xml;base64,${readFileSync(svgFile, 'base64')}`;
  const profileFolder = mkdtempSync(join(tmpdir(), 'kestrune-icon-'));
  const { browser, page } = await launchBrowser(browserPaths(), { profileFolder, headless: true });
  try {
    const file = new Data.IconFile();
    for (const size of SIZES) {
      const pixels = Buffer.from(await page.evaluate(draw, picture, size));
      file.icons.push({ width: size, height: size, bitCount: 32, data: Data.IconItem.from(bitmap(size, pixels)) });
    }
    return new Uint8Array(file.generate());
  } finally {
    await browser.close();
    rmSync(profileFolder, { recursive: true, force: true, maxRetries: 5 });
  }
}

/** Runs in the page; answers red, green, blue and opacity of each pixel. */
async function draw(picture: string, size: number): Promise<number[]> {
  const image = new Image();
  image.src = picture;
  await image.decode();
  const canvas = new OffscreenCanvas(size, size).getContext('2d');
  canvas?.drawImage(image, 0, 0, size, size);
  return [...(canvas?.getImageData(0, 0, size, size).data ?? [])];
}

const HEADER_BYTES = 40;

/** As Windows keeps it in icons: the last row first, blue before red, and at the end a mask that hides nothing. */
function bitmap(size: number, pixels: Buffer): Uint8Array {
  const row = size * 4;
  const maskRow = Math.ceil(size / 32) * 4;
  const made = Buffer.alloc(HEADER_BYTES + (row + maskRow) * size);
  made.writeUInt32LE(HEADER_BYTES, 0);
  made.writeInt32LE(size, 4);
  made.writeInt32LE(size * 2, 8);
  made.writeUInt16LE(1, 12);
  made.writeUInt16LE(32, 14);
  for (let at = 0; at < pixels.length; at += 4) {
    const y = Math.floor(at / row);
    const color = pixels.readUInt32BE(at);
    made.writeUInt32LE(((color >>> 8) | (color << 24)) >>> 0, HEADER_BYTES + (size - 1 - y) * row + (at % row));
  }
  return made;
}

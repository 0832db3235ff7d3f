import { promisify } from 'node:util';
import { deflate, inflate } from 'node:zlib';
import { PDFDocument, PDFHexString, PDFName, PDFNumber, PDFRawStream } from '@cantoo/pdf-lib';
import { halvePicture, type Picture } from './halvePicture';
import { type IndexedPicture, indexColours } from './indexColours';

/**
 * What a picture keeps at least were it as large as the page: sharp on paper, and on a screen at twice the size. That of
 * a 4K screen comes out at half its width, that of a Full HD screen as it is.
 */
const DOTS_PER_INCH = 225;
const POINTS_PER_INCH = 72;

const pack = promisify(deflate);
const unpack = promisify(inflate);

const WIDTH = PDFName.of('Width');
const HEIGHT = PDFName.of('Height');
const FILTER = PDFName.of('Filter');
const PACKED = PDFName.of('FlateDecode');
const SPACE = PDFName.of('ColorSpace');

/**
 * Takes the pictures down to the resolution of the paper and to the colours that they need: the browser writes all
 * pixels, and three bytes for each. JPEG files it takes over as they are, and so they stay.
 */
export async function compactPictures(pdf: Uint8Array): Promise<Uint8Array> {
  const document = await PDFDocument.load(pdf, { updateMetadata: false });
  const page = document.getPage(0).getSize();
  const needed = { width: dots(page.width), height: dots(page.height) };
  for (const [, object] of document.context.enumerateIndirectObjects()) {
    if (!(object instanceof PDFRawStream)) continue;
    const picture = await readPicture(object);
    if (picture === null) continue;
    const fitting = fitted(picture, needed);
    const indexed = indexColours(fitting.bytes);
    if (indexed !== null) await writePicture(object, fitting, indexed);
    else if (fitting !== picture) await writePicture(object, fitting);
  }
  return document.save({ useObjectStreams: false });
}

function dots(points: number): number {
  return (points / POINTS_PER_INCH) * DOTS_PER_INCH;
}

function fitted(picture: Picture, needed: { width: number; height: number }): Picture {
  const isLarge = picture.width >= 2 * needed.width || picture.height >= 2 * needed.height;
  return isLarge ? fitted(halvePicture(picture), needed) : picture;
}

/** Null for anything but a picture with red, green and blue of each pixel. */
async function readPicture({ dict, contents }: PDFRawStream): Promise<Picture | null> {
  const [width, height] = [dict.get(WIDTH), dict.get(HEIGHT)];
  if (!(width instanceof PDFNumber && height instanceof PDFNumber) || dict.get(FILTER) !== PACKED) return null;
  const picture = { width: width.asNumber(), height: height.asNumber(), bytes: await unpack(contents) };
  return picture.bytes.length === picture.width * picture.height * 3 ? picture : null;
}

async function writePicture(stream: PDFRawStream, picture: Picture, indexed?: IndexedPicture): Promise<void> {
  const { dict } = stream;
  if (indexed) {
    const last = indexed.colours.length / 3 - 1;
    const colours = PDFHexString.fromBytes(indexed.colours);
    dict.set(SPACE, dict.context.obj([PDFName.of('Indexed'), dict.get(SPACE), last, colours]));
  }
  dict.set(WIDTH, PDFNumber.of(picture.width));
  dict.set(HEIGHT, PDFNumber.of(picture.height));
  stream.updateContents(await pack(indexed?.pixels ?? picture.bytes));
}

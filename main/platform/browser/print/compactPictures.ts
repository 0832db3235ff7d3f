import { promisify } from 'node:util';
import { deflate, inflate } from 'node:zlib';
import { PDFDocument, PDFHexString, PDFName, PDFNumber, PDFRawStream } from '@cantoo/pdf-lib';
import { halvePicture, type Size } from './halvePicture';
import { indexColours } from './indexColours';
import type { PaintPhoto, Photo } from './photoPainter';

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
const SPACE = PDFName.of('ColorSpace');
const FILTER = PDFName.of('Filter');
const PACKED = PDFName.of('FlateDecode');
const JPEG = PDFName.of('DCTDecode');

/**
 * Takes the pictures down to the resolution of the paper, charts also to the colours that they need: the browser writes
 * all pixels, and three bytes for each unless they come from a JPEG file.
 */
export async function compactPictures(pdf: Uint8Array, paintPhoto: PaintPhoto): Promise<Uint8Array> {
  const document = await PDFDocument.load(pdf, { updateMetadata: false });
  const page = document.getPage(0).getSize();
  const needed = { width: dots(page.width), height: dots(page.height) };
  for (const [, object] of document.context.enumerateIndirectObjects()) {
    if (!(object instanceof PDFRawStream)) continue;
    const picture = await readPicture(object);
    if (picture === null) continue;
    try {
      await compact(object, picture, fittingSize(picture, needed), paintPhoto);
    } catch (error) {
      console.warn('A picture goes into the PDF as it is', error);
    }
  }
  return document.save({ useObjectStreams: false });
}

function dots(points: number): number {
  return (points / POINTS_PER_INCH) * DOTS_PER_INCH;
}

/** Halved as often as that leaves enough: any other step would blur the lines of a chart. */
function fittingSize({ width, height }: Size, needed: Size): Size {
  const half = { width: Math.floor(width / 2), height: Math.floor(height / 2) };
  return half.width >= needed.width || half.height >= needed.height ? fittingSize(half, needed) : { width, height };
}

/** Null for anything but a JPEG file, and red, green and blue of each pixel. */
async function readPicture({ dict, contents }: PDFRawStream): Promise<Photo | null> {
  const [width, height] = [dict.get(WIDTH), dict.get(HEIGHT)];
  if (!(width instanceof PDFNumber && height instanceof PDFNumber)) return null;
  const size = { width: width.asNumber(), height: height.asNumber() };
  if (dict.get(FILTER) === JPEG) return { ...size, type: 'image/jpeg', bytes: contents };
  if (dict.get(FILTER) !== PACKED) return null;
  const bytes = await unpack(contents);
  return bytes.length === size.width * size.height * 3 ? { ...size, type: 'application/octet-stream', bytes } : null;
}

async function compact(stream: PDFRawStream, picture: Photo, size: Size, paintPhoto: PaintPhoto): Promise<void> {
  const { dict } = stream;
  const replace = (filter: PDFName, contents: Uint8Array) => {
    dict.set(WIDTH, PDFNumber.of(size.width));
    dict.set(HEIGHT, PDFNumber.of(size.height));
    dict.set(FILTER, filter);
    stream.updateContents(contents);
  };
  const isJpeg = picture.type === 'image/jpeg';
  const fitting = isJpeg ? picture : halvedTo(size, picture);
  const chart = isJpeg ? null : indexColours(fitting.bytes);
  if (chart !== null) {
    const last = chart.colours.length / 3 - 1;
    const space = [PDFName.of('Indexed'), dict.get(SPACE), last, PDFHexString.fromBytes(chart.colours)];
    replace(PACKED, await pack(chart.pixels));
    dict.set(SPACE, dict.context.obj(space));
  } else if (!isJpeg || size.width < picture.width) {
    replace(JPEG, await paintPhoto(fitting, size));
    // The browser turns the colours of a file into its own; bare pixels still stand for what the picture's profile says.
    if (isJpeg) dict.set(SPACE, PDFName.of('DeviceRGB'));
  }
}

function halvedTo(size: Size, picture: Photo): Photo {
  return picture.width > size.width ? halvedTo(size, { ...picture, ...halvePicture(picture) }) : picture;
}

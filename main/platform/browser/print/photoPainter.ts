import type { Browser, Page } from 'puppeteer-core';
import type { Size } from './halvePicture';

export type Photo = Size & {
  /** A JPEG file, or red, green and blue of each pixel. */
  type: 'image/jpeg' | 'application/octet-stream';
  bytes: Uint8Array;
};

/** Answers a JPEG file of this size. */
export type PaintPhoto = (photo: Photo, size: Size) => Promise<Uint8Array>;

/** Paints photographs anew in a hidden page of the browser, which opens for the first one. */
export function photoPainter(browser: Browser): PaintPhoto {
  let page: Promise<Page> | undefined;
  return async ({ type, width, height, bytes }, size) => {
    page ??= browser.newPage({ background: true });
    const address = `data:${type};base64,${Buffer.from(bytes).toString('base64')}`;
    const painted = await (await page).evaluate(paint, address, { width, height }, size);
    return Buffer.from(painted.slice(painted.indexOf(',') + 1), 'base64');
  };
}

/** Takes and answers a data address. It runs in the page, so it can use nothing from outside. */
async function paint(address: string, from: Size, to: Size): Promise<string> {
  let photo: Blob | ImageData = await (await fetch(address)).blob();
  if (photo.type !== 'image/jpeg') {
    const bytes = new Uint8Array(await photo.arrayBuffer());
    photo = new ImageData(from.width, from.height);
    photo.data.fill(255);
    for (let at = 0; at < bytes.length; at += 1) photo.data[at + Math.floor(at / 3)] = bytes[at] ?? 0;
  }
  const resized = { resizeWidth: to.width, resizeHeight: to.height, resizeQuality: 'high' } as const;
  const canvas = new OffscreenCanvas(to.width, to.height);
  canvas.getContext('2d')?.drawImage(await createImageBitmap(photo, resized), 0, 0);
  const reader = new FileReader();
  reader.readAsDataURL(await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.9 }));
  await new Promise((resolve, reject) => {
    reader.onload = resolve;
    reader.onerror = reject;
  });
  return String(reader.result);
}

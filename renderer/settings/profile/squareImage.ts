/**
 * Crops the middle square out of an image file and scales it to a small data URL. The file is read
 * as a data URL, decoded into an image element and drawn on a canvas, and a failure at any of
 * these steps rejects the promise.
 */
const PROFILE_IMAGE_SIZE = 128;

/** The middle square of a picture as a small data URL. */
export async function squareImage(
  file: File,
  size = PROFILE_IMAGE_SIZE,
  format: 'image/jpeg' | 'image/png' = 'image/jpeg',
): Promise<string> {
  if (!file.type.startsWith('image/')) throw new Error('Not an image');
  const image = await decode(await readAsDataUrl(file));
  // The shorter side sets the square, so it always fits inside the picture.
  const side = Math.min(image.naturalWidth, image.naturalHeight);
  const canvas = document.createElement('canvas');
  canvas.width = size;
  canvas.height = size;
  const surface = canvas.getContext('2d');
  if (side === 0 || surface === null) throw new Error('Unreadable image');
  if (format === 'image/jpeg') {
    // It knows nothing transparent, and would show that black.
    surface.fillStyle = 'white';
    surface.fillRect(0, 0, size, size);
  }
  // A picture of 400 by 300 has a side of 300, so left is 50 and top is 0.
  const left = (image.naturalWidth - side) / 2;
  const top = (image.naturalHeight - side) / 2;
  surface.imageSmoothingQuality = 'high';
  // The square is stretched to the full canvas, so a picture smaller than size is enlarged.
  surface.drawImage(image, left, top, side, side, 0, 0, size, size);
  // The quality of 0.88 counts for JPEG only, as PNG loses nothing.
  return canvas.toDataURL(format, 0.88);
}

function readAsDataUrl(file: File): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(new Error('Unreadable file'));
    reader.readAsDataURL(file);
  });
}

/**
 * Waits for the load event, because the natural width and height are 0 before it.
 */
function decode(dataUrl: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image();
    image.onload = () => resolve(image);
    image.onerror = () => reject(new Error('Unreadable image'));
    // Set last, once both handlers are in place to hear how the loading ends.
    image.src = dataUrl;
  });
}

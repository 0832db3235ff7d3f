export type Size = { width: number; height: number };

export type Picture = Size & {
  /** Red, green and blue of each pixel. */
  bytes: Uint8Array;
};

/** The same picture with half the pixels in each direction, each the mean of four. */
export function halvePicture({ width, height, bytes }: Picture): Picture {
  const [columns, rows] = [Math.floor(width / 2), Math.floor(height / 2)];
  const half = new Uint8Array(columns * rows * 3);
  const below = width * 3;
  let to = 0;
  for (let row = 0; row < rows; row += 1) {
    let from = row * 2 * below;
    for (let column = 0; column < columns; column += 1) {
      for (let colour = 0; colour < 3; colour += 1, from += 1, to += 1) {
        const sum =
          (bytes[from] ?? 0) + (bytes[from + 3] ?? 0) + (bytes[from + below] ?? 0) + (bytes[from + below + 3] ?? 0);
        half[to] = (sum + 2) >> 2;
      }
      from += 3;
    }
  }
  return { width: columns, height: rows, bytes: half };
}

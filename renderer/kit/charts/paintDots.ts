import { registerUpdateLifecycle } from 'echarts/core';

/** The one element with which the library draws all dots of a large series. */
type LargeDots = {
  shape: { points: Float32Array; size: [number, number] };
  style: { fill?: unknown };
  softClipShape: Area | null;
  buildPath: (path: { getContext(): CanvasRenderingContext2D | null }) => void;
  afterBrush: () => void;
};
type Area = { x: number; y: number; width: number; height: number };

/**
 * Fills the dots of a large series pixel by pixel. One path of thousands of circles takes the canvas ten times as long,
 * at every frame of a drag.
 */
registerUpdateLifecycle('series:afterupdate', (model, api) => {
  model.eachSeriesByType('scatter', (series) => {
    api.getViewOfSeriesModel(series).group.traverse((element) => {
      if (isLargeDots(element)) paintByPixel(element, api.getDevicePixelRatio());
    });
  });
});

function isLargeDots(element: object): element is LargeDots {
  return 'softClipShape' in element && 'buildPath' in element;
}

function paintByPixel(dots: LargeDots, ratio: number): void {
  let context: CanvasRenderingContext2D | null = null;
  let picture: OffscreenCanvas | undefined;
  dots.buildPath = (path) => {
    context = path.getContext();
  };
  dots.afterBrush = () => {
    const { softClipShape: area, shape, style } = dots;
    if (!context || !area) return;
    const size = shape.size[0];
    picture ??= pictureOf(shape.points, area, size, ratio, String(style.fill));
    const [width, height] = [picture.width / ratio, picture.height / ratio];
    context.drawImage(picture, area.x - size, area.y - size, width, height);
  };
}

/** The dots whose middle lies in the area, which has a dot's width of room around it. */
function pictureOf(points: Float32Array, area: Area, size: number, ratio: number, fill: string): OffscreenCanvas {
  const width = Math.ceil((area.width + 2 * size) * ratio);
  const height = Math.ceil((area.height + 2 * size) * ratio);
  const picture = new OffscreenCanvas(width, height);
  const context = picture.getContext('2d');
  if (!context) return picture;

  const image = context.createImageData(width, height);
  const stamp = dotStamp(size * ratio);
  const [right, bottom] = [area.x + area.width, area.y + area.height];
  for (let index = 0; index < points.length; index += 2) {
    const [x, y] = [points[index] ?? Number.NaN, points[index + 1] ?? Number.NaN];
    if (!(x >= area.x && x <= right && y >= area.y && y <= bottom)) continue;
    const left = Math.round((x - area.x + size) * ratio - stamp.side / 2);
    const top = Math.round((y - area.y + size) * ratio - stamp.side / 2);
    press(image, stamp, left, top);
  }
  context.putImageData(image, 0, 0);
  context.globalCompositeOperation = 'source-in';
  context.fillStyle = fill;
  context.fillRect(0, 0, width, height);
  return picture;
}

type Stamp = { side: number; alpha: Uint8Array };

/** How much of each pixel a dot covers. */
function dotStamp(diameter: number): Stamp {
  const side = Math.ceil(diameter);
  const middle = (side - 1) / 2;
  const alpha = Uint8Array.from({ length: side * side }, (_, index) => {
    const distance = Math.hypot((index % side) - middle, Math.floor(index / side) - middle);
    return 255 * Math.min(1, Math.max(0, diameter / 2 + 0.5 - distance));
  });
  return { side, alpha };
}

function press({ data, width }: ImageData, { side, alpha }: Stamp, left: number, top: number): void {
  let from = 0;
  for (let row = 0; row < side; row++) {
    let to = 4 * ((top + row) * width + left) + 3;
    for (let column = 0; column < side; column++, from++, to += 4) {
      const covered = alpha[from] ?? 0;
      if (covered > (data[to] ?? 0)) data[to] = covered;
    }
  }
}

type Place = { left: number; right: number; top: number; bottom: number };

/** The index of the nearest place that lies wholly in an arrow key's direction, or -1. */
export function nearestTowards(key: string, from: Place, places: readonly Place[]): number {
  let [nearest, least] = [-1, Number.POSITIVE_INFINITY];
  places.forEach((place, index) => {
    if (!liesTowards(key, from, place)) return;
    const across = Math.abs(place.left + place.right - from.left - from.right);
    const down = Math.abs(place.top + place.bottom - from.top - from.bottom);
    // Staying in the row or column comes before being near.
    const distance = key === 'ArrowLeft' || key === 'ArrowRight' ? across + 3 * down : down + 3 * across;
    if (distance < least) [nearest, least] = [index, distance];
  });
  return nearest;
}

function liesTowards(key: string, from: Place, place: Place): boolean {
  // Neighbours may share an edge, or overlap by a part of a pixel.
  const edge = 1;
  switch (key) {
    case 'ArrowLeft':
      return place.right <= from.left + edge;
    case 'ArrowRight':
      return place.left >= from.right - edge;
    case 'ArrowUp':
      return place.bottom <= from.top + edge;
    case 'ArrowDown':
      return place.top >= from.bottom - edge;
    default:
      return false;
  }
}

type Place = { left: number; top: number; width: number; height: number };

export function boxElement(grid: HTMLElement, id: string): HTMLElement | null {
  return grid.querySelector<HTMLElement>(`:scope > [data-grid-id="${CSS.escape(id)}"]`);
}

/** Draws a box elsewhere than the kit does, for as long as a gesture on it runs. */
export function drawBox(box: HTMLElement | null, place: Place): void {
  if (!box) return;
  for (const [side, pixels] of Object.entries(place)) box.style.setProperty(`--${side}`, `${pixels}px`);
  box.dataset.drawn = '';
}

export function leaveToKit(box: HTMLElement | null): void {
  delete box?.dataset.drawn;
}

/** The kit takes a frame to draw a layout that it is given; until then its boxes stand at their old places. */
export function afterKitDrew(action: () => void): void {
  requestAnimationFrame(() => requestAnimationFrame(action));
}

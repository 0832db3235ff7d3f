export type ViewGate = {
  /** Runs the drawing at once, or when the element is next seen; a newer one takes its place. */
  pass: (draw: () => void) => void;
  dispose: () => void;
};

/** Spares the drawing of what nobody sees: a page of charts over ten years of trades takes seconds otherwise. */
export function whenInView(element: HTMLElement): ViewGate {
  let inView = false;
  let waiting: (() => void) | null = null;
  const observer = new IntersectionObserver((entries) => {
    inView = entries.at(-1)?.isIntersecting ?? false;
    if (!inView) return;
    waiting?.();
    waiting = null;
  });
  observer.observe(element);
  return {
    pass(draw) {
      if (inView) draw();
      else waiting = draw;
    },
    dispose() {
      waiting = null;
      observer.disconnect();
    },
  };
}

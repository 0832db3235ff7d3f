/** Whether Windows asks for less motion. */
export function wantsLessMotion(): boolean {
  return window.matchMedia('(prefers-reduced-motion: reduce)').matches;
}

/** How the page scrolls to what the trader was led to. */
export function scrollMotion(): ScrollBehavior {
  return wantsLessMotion() ? 'auto' : 'smooth';
}

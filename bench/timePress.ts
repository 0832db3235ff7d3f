import type { Page } from 'puppeteer-core';

/** From a press in the page to the second frame after it, or after what it `shows`, which has the result. */
export function timePress(page: Page, selector: string, text: string, shows = 'body'): Promise<number> {
  return page.evaluate(
    async (candidates, wanted, shown) => {
      const found = [...document.querySelectorAll<HTMLElement>(candidates)].find((one) => one.textContent === wanted);
      if (!found) throw new Error(`Nothing to press: ${wanted}`);
      const start = performance.now();
      found.click();
      do await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));
      while (!document.querySelector(shown));
      return performance.now() - start;
    },
    selector,
    text,
    shows,
  );
}

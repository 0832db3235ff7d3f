import type { SyntheticEvent } from 'react';
import type { BuiltDailyCard } from './buildDailyCard';
import styles from './CardPreview.module.css';
import { cardCss } from './cardCss';

/** The card's own document, which can't do anything and is never entered by mouse or keyboard. */
export function CardPreview({ card }: { card: BuiltDailyCard }) {
  const { html, width, height } = card;
  return (
    <iframe
      title="Daily P&L card preview"
      className={styles.frame}
      sandbox="allow-same-origin"
      tabIndex={-1}
      srcDoc={html}
      width={width}
      height={height}
      onLoad={(event) => dress(event, height)}
    />
  );
}

/** The window's content policy, which holds in the frame too, lets no document bring styles of its own. */
function dress({ currentTarget: frame }: SyntheticEvent<HTMLIFrameElement>, height: number): void {
  const view = frame.contentDocument?.defaultView;
  if (!view) return;
  const sheet = new view.CSSStyleSheet();
  sheet.replaceSync(cardCss(height));
  view.document.adoptedStyleSheets = [sheet];
  frame.style.visibility = 'visible';
}

/**
 * Holds the card's width and builds its styles for a given height. The printed page and the body
 * get the same size in pixels, so that the card fills its one page without a margin. The same text
 * serves twice: in the document's own style element, and in the sheet that CardPreview adopts for
 * the frame.
 */
export const CARD_WIDTH = 520;

/** The styles of a daily card, which is one page of exactly this height. It is always dark. */
export function cardCss(height: number): string {
  // The fixed sizes here are what buildDailyCard counts with: a row is 54 high plus 8 below it,
  // its 62, and a remark line is 10.5 × 1.8 = 18.9, its 19. Change one and the other must follow,
  // since the overflow is hidden. The exact colour adjustment keeps the dark backgrounds in print,
  // where browsers may otherwise drop them.
  return `
@page { size: ${CARD_WIDTH}px ${height}px; margin: 0; }
:root { color-scheme: only dark; forced-color-adjust: none; }
* { box-sizing: border-box; margin: 0; padding: 0; }
html { background: #0b0e14; }
body {
  width: ${CARD_WIDTH}px; height: ${height}px; padding: 26px 28px; overflow: hidden;
  color: #f4f4f4; background: linear-gradient(135deg, #151a24, #0b0e14 65%);
  font: 13px/1.3 "Segoe UI", system-ui, Arial, sans-serif; font-variant-numeric: tabular-nums;
  print-color-adjust: exact; -webkit-print-color-adjust: exact;
}
header { display: flex; justify-content: space-between; height: 64px; }
.brand { display: flex; align-items: center; gap: 8px; height: 26px; font-size: 21px; font-weight: 700; }
.date { text-align: right; }
small { display: block; color: #94a3b8; font-size: 10.5px; font-weight: 400; }
.up { color: #2ed47a; }
.down { color: #ff5c5c; }
.flat { color: #c4c8d0; }
.net { margin: 30px 0 4px; font-size: 58px; font-weight: 800; line-height: 1; letter-spacing: -0.03em; white-space: nowrap; }
.net i { margin-left: 10px; font-size: 22px; font-style: normal; letter-spacing: 0; vertical-align: middle; }
.facts {
  margin: 30px 0 12px; color: #94a3b8; font-size: 10.5px; font-weight: 600; line-height: 1.8; letter-spacing: 0.08em;
  text-transform: uppercase;
}
.facts small { letter-spacing: 0; text-transform: none; overflow-wrap: anywhere; }
.facts b { color: #f4f4f4; font-weight: 600; }
ul { list-style: none; }
li {
  display: flex; align-items: center; gap: 12px; height: 54px; margin-bottom: 8px; padding: 0 14px;
  border: 1px solid rgb(255 255 255 / 0.09); border-radius: 10px; background: rgb(255 255 255 / 0.035);
}
.logo { flex: none; width: 28px; height: 28px; border-radius: 50%; object-fit: cover; background: #ffffff; }
.initials {
  display: grid; place-items: center; color: #c4c8d0; background: #2b303a; font-size: 10.5px; font-weight: 700;
}
.name {
  flex: 1; overflow: hidden; font-size: 14px; font-weight: 700; text-overflow: ellipsis; text-transform: uppercase;
  white-space: nowrap;
}
.amount { text-align: right; font-size: 16px; font-weight: 700; line-height: 1.25; }
`;
}

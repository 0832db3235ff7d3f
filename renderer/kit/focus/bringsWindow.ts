/** When the window got the keyboard last. */
let focused = Number.NEGATIVE_INFINITY;
globalThis.addEventListener?.('focus', ({ timeStamp }) => {
  focused = timeStamp;
});

/** The press comes first, but Windows counts its time in coarse steps. */
const TOLERANCE_MS = 100;

/** Whether this press has brought the window back from behind another one. */
export function bringsWindow(press: Event): boolean {
  return press.timeStamp < focused + TOLERANCE_MS;
}

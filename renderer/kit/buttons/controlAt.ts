/** What takes a click there: a control, or what lies there itself, as a chart or the space around a box. */
export function controlAt(target: EventTarget | null): Element | null {
  if (!(target instanceof Element)) return null;
  const control = target.closest('label')?.control;
  return control ?? target.closest('a, button, input, select, textarea, summary, [tabindex="0"]') ?? target;
}

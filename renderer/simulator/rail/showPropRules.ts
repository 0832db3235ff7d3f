import { scrollMotion } from '../../kit/display/lessMotion';
import { focusPlace } from '../../kit/focus/focusPlace';
import { PROP_RULES_ID } from '../prop/PropRulesGroup';

/** Scrolls the firm's rules to the top of the panel, or of the page where the panel stands in its flow. */
export function showPropRules(): void {
  const group = document.getElementById(PROP_RULES_ID);
  const panel = group?.parentElement;
  if (!group || !panel) return;
  const behavior = scrollMotion();
  if (panel.scrollHeight > panel.clientHeight) {
    const distance = group.getBoundingClientRect().top - panel.getBoundingClientRect().top;
    panel.scrollBy({ top: distance, behavior });
  } else group.scrollIntoView({ behavior });
  focusPlace(group);
}

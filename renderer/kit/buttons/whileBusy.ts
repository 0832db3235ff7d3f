import type { ComponentProps } from 'react';

type OnClick = ComponentProps<'button'>['onClick'];

/**
 * For a button whose own press is still under way: it takes no other. Not `disabled`, which would take the keyboard's
 * place away from whoever pressed it.
 */
export function whileBusy(busy: boolean, onClick: OnClick) {
  const refuse: OnClick = (event) => event.preventDefault();
  return { 'aria-disabled': busy || undefined, onClick: busy ? refuse : onClick };
}

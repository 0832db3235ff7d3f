import { type ComponentProps, useImperativeHandle, useLayoutEffect, useRef } from 'react';

type Box = HTMLTextAreaElement | null;
type TextAreaProps = Omit<ComponentProps<'textarea'>, 'value' | 'defaultValue'> & { value: string };

/**
 * A text area in which undo takes back whole passages. With `value`, React writes to the box at every key, and the
 * browser begins a new step each time; here only what comes from elsewhere is written.
 */
export function TextArea({ value, ref, ...rest }: TextAreaProps) {
  const box = useRef<Box>(null);
  useImperativeHandle<Box, Box>(ref, () => box.current, []);
  useLayoutEffect(() => {
    if (box.current && box.current.value !== value) box.current.value = value;
  });
  return <textarea {...rest} ref={box} />;
}

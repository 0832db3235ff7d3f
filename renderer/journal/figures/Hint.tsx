/** Says to screen readers what the hover text says to others. */
export function Hint({ text }: { text: string | undefined }) {
  return text ? <span className="sr-only"> {text}</span> : null;
}

type NotesBlockProps = { title: string; text: string };

export function NotesBlock({ title, text }: NotesBlockProps) {
  if (text.trim() === '') return null;
  return (
    <div className="notes">
      <h3>{title}</h3>
      {text.split('\n').map((line, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: written once; a paragraph of its own breaks over pages as one
        <p key={place}>{line}</p>
      ))}
    </div>
  );
}

const LONG_NOTE = 1200;

/** Whether a text needs so much of a page that it had better begin where it stands than on a page of its own. */
export function isLongNote(text: string): boolean {
  return text.length + 80 * (text.split('\n').length - 1) > LONG_NOTE;
}

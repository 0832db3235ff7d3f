type MarkupProps = { className?: string; children: string };

/** Text that is markup already: a chart, or parts written before the page around them. */
export function Markup({ className, children }: MarkupProps) {
  // biome-ignore lint/security/noDangerouslySetInnerHtml: only charts and written-out components come here
  return <div className={className} dangerouslySetInnerHTML={{ __html: children }} />;
}

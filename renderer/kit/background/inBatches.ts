/** Sends a list of any length to an operation that takes only so many at a time; answers what each call answered. */
export async function inBatches<Item, Answer>(
  items: readonly Item[],
  size: number,
  send: (batch: Item[]) => Promise<Answer>,
): Promise<Answer[]> {
  const answers: Answer[] = [];
  for (let start = 0; start < items.length; start += size) {
    answers.push(await send(items.slice(start, start + size)));
  }
  return answers;
}

/** Unlike the pause that Node offers, it follows the made-up clock of a test. */
export function pause(ms: number): Promise<void> {
  return new Promise((resolve) => {
    setTimeout(resolve, ms);
  });
}

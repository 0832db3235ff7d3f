/** Compares dotted versions part by part; a part counts as its leading number, a missing one as 0. */
export function versionAtLeast(version: string, minimum: string): boolean {
  const parts = numbersOf(version);
  const wanted = numbersOf(minimum);
  for (let index = 0; index < Math.max(parts.length, wanted.length); index += 1) {
    const difference = (parts[index] ?? 0) - (wanted[index] ?? 0);
    if (difference !== 0) return difference > 0;
  }
  return true;
}

function numbersOf(version: string): number[] {
  return version.split('.').map((part) => Number(/^\d+/.exec(part)?.[0] ?? 0));
}

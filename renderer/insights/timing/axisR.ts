/** A round amount on an axis: "20R". */
export function axisR(value: number): string {
  return `${value}R`;
}

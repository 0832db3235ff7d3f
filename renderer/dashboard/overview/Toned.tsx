import { EmptyMark } from '../../trades/table/emptyAsLine';

type TonedProps = { value: number | null; tone: 'gain' | 'fall'; format: (value: number) => string };

/** What was won or lost, in its colour; what is missing has none. */
export function Toned({ value, tone, format }: TonedProps) {
  return value === null ? <EmptyMark /> : <span className={tone}>{format(value)}</span>;
}

import type { InParts } from '../../../shared/values/inParts';

/** Keeps what came out last for as long as the program runs: asked about the same inputs again, it has the answer. */
export function keepLast<Inputs extends readonly unknown[], Result>(
  work: (...inputs: Inputs) => InParts<Result>,
): (...inputs: Inputs) => InParts<Result> {
  let last: { inputs: Inputs; result: Result } | null = null;
  return function* (...inputs) {
    if (last && inputs.every((input, place) => input === last?.inputs[place])) return last.result;
    const result = yield* work(...inputs);
    last = { inputs, result };
    return result;
  };
}

/** A long calculation that pauses between its parts, for whoever runs it to let others in. */
export type InParts<Result> = Generator<undefined, Result>;

/** What a function that works in parts comes to. */
export type ResultOf<Work extends (...inputs: never[]) => InParts<unknown>> =
  ReturnType<Work> extends InParts<infer Result> ? Result : never;

/** The whole calculation, without a pause. */
export function atOnce<Result>(work: InParts<Result>): Result {
  for (;;) {
    const { done, value } = work.next();
    if (done) return value;
  }
}

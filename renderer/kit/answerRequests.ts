/** The whole of a worker for `workerTask`: works out an answer to the input that it is sent. */
export function answerRequests<Input, Answer>(work: (input: Input) => Answer): void {
  self.onmessage = ({ data }: MessageEvent<Input>) => self.postMessage(work(data));
}

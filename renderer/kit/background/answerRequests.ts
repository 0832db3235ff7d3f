/** What a worker tells: that it has its input, and then the answer. */
export type WorkerMessage<Answer> = { begun: true } | { answer: Answer };

/** The whole of a worker for `workerTask`: works out an answer to the input that it is sent. */
export function answerRequests<Input, Answer>(work: (input: Input) => Answer): void {
  const tell = (message: WorkerMessage<Answer>) => self.postMessage(message);
  self.onmessage = ({ data }: MessageEvent<Input>) => {
    tell({ begun: true });
    tell({ answer: work(data) });
  };
}

import { type Patience, watchSilence } from "./silence.ts";

/** Fetches what is no answer of the customer's server, such as a picture: a plain request, without the app's headers. */
export async function fetchPatiently(address: string, patience?: Patience): Promise<Response> {
  const abort = new AbortController();
  const silence = watchSilence(() => abort.abort(), patience);
  const answer = await fetch(address, { signal: abort.signal }).catch((error) => {
    silence.end();
    throw error;
  });
  // Nobody reads what comes with a refusal. And browsers give a 204 an empty body, with which no new answer can be made.
  if (!answer.ok || answer.status === 204) {
    silence.end();
    return answer;
  }
  silence.heard();
  const listen = new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
    transform(piece, rest) {
      silence.heard();
      rest.enqueue(piece);
    },
    flush: silence.end,
  });
  return new Response(answer.body?.pipeThrough(listen), answer);
}

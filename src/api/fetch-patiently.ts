import { watchSilence } from "./silence.ts";

/** Fetches what is no answer of the customer's server, such as a picture: a plain request, without the app's headers. */
export async function fetchPatiently(address: string): Promise<Response> {
  const abort = new AbortController();
  const silence = watchSilence(() => abort.abort());
  const answer = await fetch(address, { signal: abort.signal });
  const listen = new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
    transform(piece, rest) {
      silence.heard();
      rest.enqueue(piece);
    },
    flush: silence.end,
  });
  return new Response(answer.body?.pipeThrough(listen), answer);
}

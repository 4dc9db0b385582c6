import { HttpError } from "./http-error.ts";
import { sendPatiently } from "./send-patiently.ts";
import type { Patience } from "./silence.ts";

type Headers = Record<string, string>;

type WebRequest = {
  method: string;
  url: string;
  headers: Headers;
  body?: XMLHttpRequestBodyInit;
  patience?: Patience;
};
/** `text` is as it came; the names of the headers are in lower case. */
export type WebAnswer = { ok: boolean; status: number; statusText: string; text: string; headers: Headers };

/** Sends one request of the app to a server. Fails with an `HttpError` without a status when no answer came. */
export async function exchange(
  { method, url, headers, body, patience }: WebRequest,
  onProgress?: (bytesSent: number) => void,
): Promise<WebAnswer> {
  const request = new XMLHttpRequest();
  request.open(method, url);
  for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
  await sendPatiently(request, body, onProgress, patience);
  const { status, statusText, responseText: text } = request;
  const ok = status >= 200 && status < 300;
  // A web page in place of the answer comes from a proxy, or a Wi-Fi's own sign-in: the server has got nothing.
  if (ok && /^\s*</.test(text)) throw new HttpError("A web page came in place of the answer");
  return {
    ok,
    status,
    statusText,
    text,
    headers: Uplo_parseResponseHeaders(request.getAllResponseHeaders()),
  };
}

/** An answer's header block as a record, its names in lower case. */
export function Uplo_parseResponseHeaders(block: string): Headers {
  const lines = block.trim().split(/[\r\n]+/);
  return Object.fromEntries(
    lines.filter(Boolean).map((line) => {
      const colon = line.indexOf(":");
      return [line.slice(0, colon).trim().toLowerCase(), line.slice(colon + 1).trim()];
    }),
  );
}

import { Util_minute } from "../base/util/time.ts";
import { HttpError } from "./http-error.ts";
import { Serv_parseAnswer } from "./parse-answer.ts";

/** The size of each part of a file but the last. */
export const Uplo_chunkSize = (): number => ENV.uploadPartSize ?? 10 * 1024 * 1024;

export const fileMetaRoute = { method: "POST", pattern: "/api/files/meta" } as const;

/** A request that shows neither progress nor an answer for so long has failed. */
const patience = 5 * Util_minute;

type Headers = Record<string, string>;
export type ServerRequest = { method: string; route: string; body?: unknown; headers?: Headers };
export type WebRequest = { method: string; url: string; body?: unknown; headers: Headers };
export type Answer = { headers: Headers; body: any; status: number };
type OnProgress = (bytesSent: number) => void;

/** Sends the requests of the upload queue to the customer's server. */
export class UploadApiClient {
  constructor(
    readonly serverUrl: string,
    readonly token: string,
    readonly customerSlug: string,
  ) {}

  request({ method, route, body, headers }: ServerRequest, onProgress?: OnProgress): Promise<Answer> {
    const own = {
      "Content-Type": "application/json",
      "x-qel-customer-slug": this.customerSlug,
      Authorization: `Bearer ${this.token}`,
    };
    const request = { method, url: this.serverUrl + route, body, headers: { ...headers, ...own } };
    return Uplo_sendRequest(request, onProgress);
  }
}

/** Rejects with an `HttpError`: with the status of the refusal, or without one when no answer came. */
export function Uplo_sendRequest(
  { method, url, body, headers }: WebRequest,
  onProgress?: OnProgress,
): Promise<Answer> {
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    const fail = () => reject(new HttpError("The upload got no answer"));
    let giveUp: ReturnType<typeof setTimeout> | undefined;
    const stillAlive = () => {
      clearTimeout(giveUp);
      giveUp = setTimeout(() => request.abort(), patience);
    };

    request.open(method, url);
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
    request.upload.onprogress = (event) => {
      stillAlive();
      if (event.lengthComputable) onProgress?.(event.loaded);
    };
    request.onprogress = stillAlive;
    request.onerror = fail;
    request.onabort = fail;
    request.onload = () => {
      const { status, responseText } = request;
      if (status < 200 || status >= 300) return reject(new HttpError("The upload was refused", status));
      const answerHeaders = Uplo_parseResponseHeaders(request.getAllResponseHeaders());
      resolve({ headers: answerHeaders, body: Serv_parseAnswer(responseText), status });
    };
    request.onloadend = () => clearTimeout(giveUp);
    request.send(toRequestBody(body));
    stillAlive();
  });
}

function toRequestBody(body: unknown): XMLHttpRequestBodyInit | undefined {
  if (body === undefined) return undefined;
  return body instanceof ArrayBuffer || ArrayBuffer.isView(body)
    ? (body as XMLHttpRequestBodyInit)
    : JSON.stringify(body);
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

/** How much of a file has been sent once `sent` bytes of the part with this index are. */
export function Uplo_uploadedBytes(partIndex: number, size: number, sent = 0): number {
  return Math.min(partIndex * Uplo_chunkSize() + sent, size);
}

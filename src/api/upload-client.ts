import { exchange } from "./exchange.ts";
import { HttpError } from "./http-error.ts";
import { Serv_parseAnswer } from "./parse-answer.ts";
import type { Patience } from "./silence.ts";

/** The size of each part of a file but the last. */
export const Uplo_chunkSize = (): number => ENV.uploadPartSize ?? 10 * 1024 * 1024;

export const fileMetaRoute = { method: "POST", pattern: "/api/files/meta" } as const;

type Headers = Record<string, string>;
export type ServerRequest = { method: string; route: string; body?: unknown; headers?: Headers };
export type UploadRequest = {
  method: string;
  url: string;
  body?: unknown;
  headers: Headers;
  patience?: Patience;
};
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
export async function Uplo_sendRequest(
  { body, ...request }: UploadRequest,
  onProgress?: OnProgress,
): Promise<Answer> {
  const { ok, status, text, headers } = await exchange({ ...request, body: toRequestBody(body) }, onProgress);
  const answer = Serv_parseAnswer(text);
  // The storage has no such message.
  if (!ok) throw new HttpError(Object(answer).message || "The upload was refused", status);
  return { headers, body: answer, status };
}

function toRequestBody(body: unknown): XMLHttpRequestBodyInit | undefined {
  if (body === undefined) return undefined;
  return body instanceof ArrayBuffer || ArrayBuffer.isView(body)
    ? (body as XMLHttpRequestBodyInit)
    : JSON.stringify(body);
}

/** How much of a file has been sent once `sent` bytes of the part with this index are. */
export function Uplo_uploadedBytes(partIndex: number, size: number, sent = 0): number {
  return Math.min(partIndex * Uplo_chunkSize() + sent, size);
}

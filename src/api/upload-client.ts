import { notBuilt } from "../shell/not-built.ts";

/** The size of each part of a file but the last. */
export const Uplo_chunkSize = 10 * 1024 * 1024;

export const fileMetaRoute = { method: "POST", pattern: "/api/files/meta" } as const;

export type Headers = Record<string, string>;
export type ServerRequest = { method: string; route: string; body?: unknown; headers?: Headers };
export type WebRequest = { method: string; url: string; body?: unknown; headers: Headers };
export type Answer = { headers: Headers; body: any; status: number };
export type OnProgress = (bytesSent: number) => void;

/** Sends uploads to the customer's server. It rejects with no value: the upload queue only counts failures. */
export class UploadApiClient {
  constructor(
    readonly serverUrl: string,
    readonly token: string,
    readonly customerSlug: string,
  ) {}

  request(request: ServerRequest, onProgress?: OnProgress): Promise<Answer> {
    const { method, route, body, headers } = request;
    return Uplo_sendRequest(
      {
        method,
        url: this.serverUrl + route,
        body,
        headers: {
          ...headers,
          "Content-Type": "application/json",
          "x-qel-customer-slug": this.customerSlug,
          Authorization: `Bearer ${this.token}`,
        },
      },
      onProgress,
    );
  }
}

export const Uplo_sendRequest: (request: WebRequest, onProgress?: OnProgress) => Promise<Answer> = notBuilt(
  "Uplo_sendRequest",
  Promise.resolve({ headers: {}, body: "", status: 200 }),
);

/** An answer's header block as a record; names in lower case. */
export function Uplo_parseResponseHeaders(block: string): Headers {
  const lines = block.trim().split(/[\r\n]+/);
  return Object.fromEntries(
    lines.filter(Boolean).map((line) => {
      const [name = "", ...value] = line.split(":");
      return [name.trim().toLowerCase(), value.join(":").trim()];
    }),
  );
}

/** How much of a file has been sent when `sent` bytes of the part with this index have. */
export function Uplo_uploadedBytes(partIndex: number, size: number, sent = 0): number {
  return Math.min(partIndex * Uplo_chunkSize + sent, size);
}

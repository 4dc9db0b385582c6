/** A refusal of the server, or a request that got no answer. The message is the server's own text where there is one. */
export class HttpError extends Error {
  override name = "HttpError";
  /** Absent when no answer arrived. */
  readonly status?: number;

  constructor(message: string, status?: number) {
    super(message);
    this.status = status;
  }
}

export function Serv_isHttpError(value: unknown): value is HttpError {
  return value instanceof HttpError;
}

import { HttpError } from "./http-error.ts";
import { type Patience, watchSilence } from "./silence.ts";

/** Sends an opened request. Resolves once its answer is whole, and fails with an `HttpError` when none came. */
export function sendPatiently(
  request: XMLHttpRequest,
  body?: XMLHttpRequestBodyInit,
  onProgress?: (bytesSent: number) => void,
  patience?: Patience,
): Promise<void> {
  return new Promise((resolve, reject) => {
    const fail = () => reject(new HttpError("The request got no answer"));
    request.onload = () => resolve();
    request.onerror = fail;
    request.onabort = fail;
    request.upload.onprogress = (event) => {
      silence.heard();
      if (event.lengthComputable) onProgress?.(event.loaded);
    };
    request.onprogress = () => silence.heard();
    request.onloadend = () => silence.end();
    request.send(body);
    const silence = watchSilence(() => request.abort(), patience);
  });
}

import { vi } from "vitest";

/** A request of the app that nobody answers until the test ends it. */
export class FakeRequest {
  token = "";
  isOver = false;
  status = 200;
  responseText = "";
  headers = "";
  upload = { onprogress: (_: object) => {} };
  onload = () => {};
  onerror = () => {};
  onabort = () => {};
  onloadend = () => {};
  open() {}
  setRequestHeader(name: string, value: string) {
    if (name === "Authorization") this.token = value;
  }
  getAllResponseHeaders = () => this.headers;
  abort = () => this.end(this.onabort);
  answer = () => this.end(this.onload);
  fail = () => this.end(this.onerror);

  private end(tell: () => void) {
    this.isOver = true;
    tell();
    this.onloadend();
  }
}

/** From now on no request leaves the page. `vi.unstubAllGlobals` takes that back. */
export function fakeRequests(onSend: (request: FakeRequest, body?: ArrayBuffer | string) => void): void {
  class Request extends FakeRequest {
    send(body?: ArrayBuffer | string) {
      onSend(this, body);
    }
  }
  vi.stubGlobal("XMLHttpRequest", Request);
}

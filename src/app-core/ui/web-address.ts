const startsWithHost = /^[^\s/?#:@.]+(\.[^\s/?#:@.]+)+(:\d+)?([/?#]|$)/;

/** Where a link that somebody wrote leads: "www.example.com" would be a page of the app. */
export function UI_webAddress(address: string): string {
  return startsWithHost.test(address) ? `http://${address}` : address;
}

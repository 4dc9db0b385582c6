/**
 * Asks a service that is not the customer's server. Any answer in JSON counts, whatever its status:
 * the caller looks into it.
 */
export async function Util_fetchJson<Answer = unknown>(
  method: string,
  address: string,
  body: unknown,
  contentType: string,
  { fetch = globalThis.fetch }: { fetch?: typeof globalThis.fetch } = {},
): Promise<Answer> {
  const response = await fetch(address, {
    method,
    headers: { "Content-Type": contentType },
    body: body === undefined ? undefined : JSON.stringify(body),
  });
  return response.json();
}

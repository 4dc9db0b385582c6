import type { FastifyReply, FastifyRequest } from "fastify";
import { Refusal } from "./refusal.ts";
import type { Workspace } from "./workspace.ts";

const sleep = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

type Asked = { workspace: Workspace; operation: string; person?: string };

/** Notes the request in its workspace and serves it, unless a test wants something else to happen. */
export async function answer(
  { workspace, operation, person }: Asked,
  request: FastifyRequest,
  reply: FastifyReply,
  work: () => unknown,
): Promise<unknown> {
  const script = workspace.scripts.next(operation) ?? {};
  const scripted = Object.keys(script).length > 0;
  const { params, query, body } = request as { params: any; query: any; body: any };
  const received = { operation, person, params, query, body, scripted };
  workspace.requests.push(received);
  const hangUp = () => {
    reply.hijack();
    request.raw.destroy();
  };

  if (script.delay) await sleep(script.delay);
  if (script.answer === "silent") return reply.hijack();
  if (script.answer === "broken" || workspace.isOff) return hangUp();
  try {
    if (script.status) throw new Refusal(script.status, script.message ?? "");
    const result = await work();
    if (script.answer === "lost") return hangUp();
    Object.assign(received, { status: reply.statusCode });
    return result;
  } catch (error) {
    const { status = 500, message } = error as Refusal;
    Object.assign(received, { status, message });
    throw error;
  }
}

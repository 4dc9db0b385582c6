/*
 * Runs the work of one operation for a request, and lets the script that the workspace holds for
 * it delay, repeat, replace or cut off the answer. The request is noted before anything else
 * happens, so one that never gets an answer is on record, too.
 */
import type { FastifyReply, FastifyRequest } from "fastify";
import { Refusal } from "./refusal.ts";
import type { ReceivedRequest } from "./requests.ts";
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
  const script = workspace.scripts.next(operation);
  const { params, query, body } = request as { params: any; query: any; body: any };
  const received: ReceivedRequest = { operation, person, params, query, body, scripted: !!script };
  workspace.note(received);
  const fate = workspace.isOff ? "broken" : script?.answer;

  if (script?.delay) await sleep(script.delay);
  // An extra run ahead of the regular one: the work has to bear being done twice.
  if (script?.isRepeated && !workspace.isOff) await Promise.resolve(work()).catch(() => {});
  if (fate) {
    reply.hijack(); // from here on nothing that the work sends goes out
    // "lost" does the work and then cuts the connection, "silent" leaves it open without an
    // answer, and other fates cut it with the work undone. `onAnswer` hears of none of them.
    if (fate === "lost") await Promise.resolve(work()).catch(() => {});
    if (fate !== "silent") request.raw.socket.destroy();
    return reply;
  }
  try {
    if (script?.status) throw new Refusal(script.status, script.message ?? "");
    if (script?.text !== undefined) return script.text;
    const result = await work();
    received.status = reply.statusCode;
    return result;
  } catch (error) {
    received.status = error instanceof Refusal ? error.status : 500;
    received.message = (error as Error).message;
    throw error;
  } finally {
    workspace.onAnswer(received);
  }
}

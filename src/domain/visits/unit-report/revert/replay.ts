import { Util_asyncNoop } from "../../../../base/util/async.ts";
import type { ProcessFlow } from "../../../../storage/rows/process-flow.ts";
import type { PF_AnswerTarget } from "../answer-target.ts";
import { PF_applyAnswer } from "../apply-answer.ts";
import type { TakenRoute } from "../process-flow/routes.ts";
import { Rpts_cacheFixes } from "../report-caches.ts";

/** Gives the answers that stay to the target again. */
export async function replay<Data>(
  flow: ProcessFlow,
  earlier: readonly TakenRoute[],
  target: PF_AnswerTarget<Data>,
): Promise<Data> {
  for (const { question, answer } of earlier) {
    await PF_applyAnswer(flow, Rpts_cacheFixes.get(), target, question, answer);
  }
  return target.getData();
}

/** For a target whose answers are given again: what they have said about steps of the visit still stands. */
export const stepsStay = { updateActivityStatus: Util_asyncNoop };

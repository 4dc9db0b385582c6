import { useState } from "react";
import { err } from "../../../base/log/crash-report.ts";
import { Util_debounce } from "../../../base/util/async.ts";
import { Rpts_mergeExhaustiveAnswers, type VisitAnswers } from "../unit-report/exhaustive-answers.ts";
import { ActivityStore } from "../visit-store.ts";
import { Form_isChanged } from "./form-state.ts";

type Host = { exhaustiveAnswers: VisitAnswers };

/**
 * What the forms of a page have answered. The visit gets it when people pause, and with `save` at once. What forms
 * answer by themselves waits until somebody has changed or sent them.
 */
class CollectedAnswers {
  #answers: VisitAnswers = {};
  #visitId: string | undefined;
  readonly #saveLater = Util_debounce(500, () => this.save().catch(err));

  update = (change: (host: Host) => Host): void => {
    this.#answers = change({ exhaustiveAnswers: this.#answers }).exhaustiveAnswers;
    this.#visitId = ActivityStore.get().visitId;
    if (!Form_isChanged()) return;
    unsaved.add(this);
    this.#saveLater();
  };

  async save(): Promise<void> {
    this.#saveLater.cancel();
    unsaved.delete(this);
    if (this.#visitId) await Rpts_mergeExhaustiveAnswers(this.#answers, this.#visitId);
  }
}

const unsaved = new Set<CollectedAnswers>();

/** Before answers are taken back: one that is written later would stay in the visit. */
export async function saveCollectedAnswers(): Promise<void> {
  await Promise.all([...unsaved].map((collected) => collected.save()));
}

/** For pages that show `Form_FormComponent`: it takes `update` as it is. */
export function useCollectedAnswers(): CollectedAnswers {
  const [collected] = useState(() => new CollectedAnswers());
  return collected;
}

import { useState } from "react";
import { Rpts_mergeExhaustiveAnswers, type VisitAnswers } from "../unit-report/exhaustive-answers.ts";
import { ActivityStore } from "../visit-store.ts";
import { Form_isChanged } from "./form-state.ts";

type Host = { exhaustiveAnswers: VisitAnswers };

/**
 * What the forms of a page have answered. The visit gets it with `save`, whenever the forms themselves are kept. What
 * forms answer by themselves waits until somebody has changed or sent them.
 */
class CollectedAnswers {
  #answers: VisitAnswers = {};
  #visitId: string | undefined;

  update = (change: (host: Host) => Host): void => {
    this.#answers = change({ exhaustiveAnswers: this.#answers }).exhaustiveAnswers;
    this.#visitId = ActivityStore.get().visitId;
    if (Form_isChanged()) unsaved.add(this);
  };

  async save(): Promise<void> {
    unsaved.delete(this);
    if (this.#visitId) await Rpts_mergeExhaustiveAnswers(this.#answers, this.#visitId);
  }
}

const unsaved = new Set<CollectedAnswers>();

/** With the forms that are kept, and before answers are taken back: one that is written later would stay in the visit. */
export async function saveCollectedAnswers(): Promise<void> {
  await Promise.all([...unsaved].map((collected) => collected.save()));
}

/** For pages that show `Form_FormComponent`: it takes `update` as it is. */
export function useCollectedAnswers(): CollectedAnswers {
  const [collected] = useState(() => new CollectedAnswers());
  return collected;
}

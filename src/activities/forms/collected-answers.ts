import { useState } from "react";
import { err } from "../../base/log/crash-report.ts";
import { Util_debounce } from "../../base/util/async.ts";
import { Rpts_mergeExhaustiveAnswers, type VisitAnswers } from "../../reports/exhaustive-answers.ts";

type Host = { exhaustiveAnswers: VisitAnswers };

/** What the forms of a page have answered. The visit gets it when people pause, and with `save` at once. */
class CollectedAnswers {
  #answers: VisitAnswers = {};
  readonly #saveLater = Util_debounce(500, () => this.save().catch(err));

  update = (change: (host: Host) => Host): void => {
    this.#answers = change({ exhaustiveAnswers: this.#answers }).exhaustiveAnswers;
    this.#saveLater();
  };

  async save(): Promise<void> {
    this.#saveLater.cancel();
    await Rpts_mergeExhaustiveAnswers(this.#answers);
  }
}

/** For pages that show `Form_FormComponent`: it takes `update` as it is. */
export function useCollectedAnswers(): CollectedAnswers {
  const [collected] = useState(() => new CollectedAnswers());
  return collected;
}

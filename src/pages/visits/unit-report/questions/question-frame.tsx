/*
 * Holds what the question components share: the title and the picture of what is asked about.
 */
import type { ReactNode } from "react";
import { AppCore_CachedImage } from "../../../../app-core/media/cached-image.tsx";
import { I18N_slug } from "../../../../i18n/translate.ts";
import type { ProcessFlowQuestion } from "../../../../storage/rows/process-flow.ts";
import type { PF_SelectedItems } from "./question-props.ts";

export function QuestionTitle({ question }: { question: Pick<ProcessFlowQuestion, "label"> }) {
  return <h2 className="PF_title">{I18N_slug(question.label)}</h2>;
}

/** Shows what is asked about. */
export function PF_SelectedItemsImage({ data }: { data: PF_SelectedItems }) {
  return <div className="image-holder">{pictureOf(data)}</div>;
}

function pictureOf(data: PF_SelectedItems): ReactNode {
  const generic = <img src="res/category_icons/generic.png" alt="" />;
  if (data.type === "location") return generic;
  // One unit shows its own picture. Two or more show the generic one, as does a location, because
  // no single picture would stand for them all. An empty selection leaves the holder empty.
  const [first, ...others] = data.actionUnits;
  if (!first) return null;
  return others.length > 0 ? generic : <AppCore_CachedImage src={first.unit.data?.image} />;
}

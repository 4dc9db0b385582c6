/*
 * Draws the questions that show markdown, images or videos, each within the same frame of title,
 * content and a button to go on. The button calls `leadOn`, which stores null as the answer.
 * Images and videos get their list from `sourcesOf`, which has already put the texts and addresses
 * through `I18N_slug`. The document question shares `leadOn` and `sourcesOf` but builds its own
 * frame, as its button can be disabled.
 */
import type { ReactNode } from "react";
import { Base_commonDeps } from "../../../../app-core/common-deps.ts";
import { AppCore_CachedImage } from "../../../../app-core/media/cached-image.tsx";
import { AppCore_VideoPlayer } from "../../../../app-core/media/video-player.tsx";
import { UI_Markdown } from "../../../../app-core/ui/markdown.tsx";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { Rpts_selectAnswer } from "../../../../domain/visits/unit-report/select-answer.ts";
import { I18N_slug, I18N_translate } from "../../../../i18n/translate.ts";
import type { ProcessFlowQuestion } from "../../../../storage/rows/process-flow.ts";
import { PF_PurpleButton } from "../purple-button.tsx";
import { QuestionTitle } from "./question-frame.tsx";

// These questions only show something: their answer is null.

type Props = { question: ProcessFlowQuestion };
/**
 * The shape that `sourcesOf` assumes for the entries in the options; it is a cast, and nothing
 * checks it at run time.
 */
export type Source = { url: string; caption?: string; fileName?: string; fileSize?: number };

/**
 * Returns what `tellFailure` gives for storing the answer, so a failure is handled there and
 * callers can use this directly in a click handler.
 */
export const leadOn = ({ id }: ProcessFlowQuestion) => tellFailure(() => Rpts_selectAnswer(id, null));

/**
 * `name` becomes the CSS class of the root with "_root" added, so renaming it also changes which
 * styles apply.
 */
function Display({ name, question, children }: Props & { name: string; children: ReactNode }) {
  return (
    <div className={`PF_question ${name}_root`}>
      <QuestionTitle question={question} />
      {children}
      <PF_PurpleButton label={I18N_translate("report.processFlow.next")} onClick={() => leadOn(question)} />
    </div>
  );
}

/**
 * The markdown sits directly in `options.source`, not in the list of sources. A text that is
 * missing shows as empty, and people can still go on.
 */
export function PF_DisplayMarkdownNode({ question }: Props) {
  return (
    <Display name="PF_DisplayMarkdownNode" question={question}>
      <UI_Markdown markdown={I18N_slug(question.options.source as string) ?? ""} />
    </Display>
  );
}

/**
 * The position serves as the key, so the same image may appear twice in one question.
 */
export function PF_DisplayImageNode({ question }: Props) {
  return (
    <Display name="PF_DisplayImageNode" question={question}>
      {sourcesOf(question).map(({ url, caption }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: they stay in their order
        <figure key={index} className="PF_DisplayImageNode_image-holder">
          <AppCore_CachedImage src={url} />
          <Caption text={caption} />
        </figure>
      ))}
    </Display>
  );
}

export function PF_DisplayVideoNode({ question }: Props) {
  return (
    <Display name="PF_DisplayVideoNode" question={question}>
      {sourcesOf(question).map(({ url, caption }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: they stay in their order
        <figure key={index} className="PF_DisplayVideoNode_video-holder">
          <AppCore_VideoPlayer deps={Base_commonDeps()} url={url} />
          <Caption text={caption} />
        </figure>
      ))}
    </Display>
  );
}

/**
 * Without a text, or with an empty one, this gives back that value, which React draws as nothing,
 * so no empty caption element is left behind.
 */
function Caption({ text }: { text?: string }) {
  return (
    text && (
      <figcaption>
        <UI_Markdown markdown={text} />
      </figcaption>
    )
  );
}

/** What the question shows, with the customer's own texts and addresses. */
export function sourcesOf({ options }: ProcessFlowQuestion): Source[] {
  // A question without sources gives an empty list. The spread comes first: it carries over fields
  // such as `fileSize`, and the looked-up texts then replace the raw ones.
  return ((options.sources ?? []) as Source[]).map((source) => ({
    ...source,
    url: I18N_slug(source.url),
    caption: I18N_slug(source.caption),
    fileName: I18N_slug(source.fileName),
  }));
}

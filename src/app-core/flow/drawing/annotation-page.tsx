/*
 * Puts the bars for cancelling, saving, clearing and choosing a colour around the drawing canvas.
 * The photo and the earlier drawing must both have resolved before the canvas is mounted; it then
 * hands its handle to `setCanvas`, and the bars work through that. Saving exports the drawing and
 * waits for `onSave`, with the drawing area and the lower bar inert meanwhile. The page does not
 * close itself after a save: its owner takes it away.
 */
import { useState } from "react";
import { I18N_pick, type LanguageTexts } from "../../../i18n/inline-texts.ts";
import { useLayer } from "../../../shared/use-layer.ts";
import type { CommonDeps } from "../../common-deps.ts";
import { askToDiscard } from "../../ui/ask-first.tsx";
import { type PromiseState, PromiseState_render, PromiseState_useState } from "../../ui/promise-state.tsx";
import { AppCore__ui__Pulse } from "../../ui/pulse.tsx";
import { UI_showSnackbar } from "../../ui/snackbar.tsx";
import { type AnnotationCanvas, AppCore__photo__AnnotationCanvas } from "./annotation-canvas.tsx";
import "./annotation.css";

type Props = {
  deps: CommonDeps;
  photoState: PromiseState<string>;
  /** Resolved with null when nobody has drawn on the photo. */
  annotationState: PromiseState<string | null>;
  /** Gets all that is drawn on the photo, as one SVG image. The page stays until this has kept it. */
  onSave: (drawing: Blob) => Promise<unknown>;
  onCancel: () => void;
};

/**
 * The value serves twice, as the colour of the button and as the colour handed to the canvas, so
 * what people tap is what they draw with.
 */
const colours = [
  { colour: "white", name: { enGB: "White" } },
  { colour: "black", name: { enGB: "Black" } },
  { colour: "#4dd387", name: { enGB: "Green" } },
  { colour: "#ed325a", name: { enGB: "Red" } },
];

/** Lets people draw on a photo. It fills the place that it is given. */
export function AppCore__photo__AnnotationPage(props: Props) {
  const { deps, photoState, annotationState, onCancel } = props;
  // Kept in state and not in a ref, because the page has to be drawn again when the canvas
  // arrives: "Save" is shown only from then on.
  const [canvas, setCanvas] = useState<AnnotationCanvas | null>(null);
  const saving = PromiseState_useState(deps);
  const text = (texts: LanguageTexts) => I18N_pick(deps.language, texts);

  // A failed save ends in a message, and the canvas stays mounted with its strokes, so people can
  // press "Save" again.
  const save = (drawing: Blob) =>
    saving
      .trigger(() => props.onSave(drawing))
      .catch(() => UI_showSnackbar(text({ enGB: "Failed to save photo" })));

  const leave = () => {
    // Without a canvas, while the photo loads or after it failed, `isChanged` is not asked and the
    // page is left at once. The question comes only when there are changes to lose.
    if (!canvas?.isChanged()) return onCancel();
    askToDiscard(onCancel, text({ enGB: "Discard the drawing?" }));
  };
  // A request to close this layer goes the same way as "Cancel", but is passed over while a save
  // is running, since the outcome is not known yet.
  useLayer(true, () => {
    if (!saving.isInProgress()) leave();
  });

  // The two states are nested, so the canvas waits for both. If the earlier drawing cannot be had,
  // there is no canvas and thus no "Save", and nothing can replace that drawing. Until the canvas
  // is there, "Clear All" and the colours do nothing.
  return (
    <div className="AppCore__photo__AnnotationPage">
      <div className="AppCore__photo__AnnotationPage__topBar">
        <button type="button" className="AppCore__photo__AnnotationPage__cancel" onClick={leave}>
          {text({ enGB: "Cancel" })}
        </button>
        {canvas && (
          <button
            type="button"
            className="AppCore__photo__AnnotationPage__save"
            disabled={saving.isInProgress()}
            onClick={() => save(canvas.toBlob())}
          >
            {saving.isInProgress() ? <AppCore__ui__Pulse /> : text({ enGB: "Save" })}
          </button>
        )}
      </div>
      {/* What is drawn from now on would not be saved. */}
      <div className="AppCore__photo__AnnotationPage__content" inert={saving.isInProgress()}>
        {PromiseState_render(deps, photoState, (photoUrl) =>
          PromiseState_render(deps, annotationState, (annotationUrl) => (
            <AppCore__photo__AnnotationCanvas {...{ deps, photoUrl, annotationUrl }} ref={setCanvas} />
          )),
        )}
      </div>
      <div className="AppCore__photo__AnnotationPage__bottomBar" inert={saving.isInProgress()}>
        <button
          type="button"
          className="AppCore__photo__AnnotationPage__clear"
          onClick={() => canvas?.clear()}
        >
          <quelby-icon className="AppCore__photo__AnnotationPage__clearIcon" icon-name="retry" />
          <span className="AppCore__photo__AnnotationPage__clearLabel">{text({ enGB: "Clear All" })}</span>
        </button>
        <div className="AppCore__photo__AnnotationPage__colors">
          {colours.map(({ colour, name }) => (
            <button
              key={colour}
              type="button"
              className="AppCore__photo__AnnotationPage__color"
              style={{ color: colour }}
              aria-label={I18N_pick(deps.language, name)}
              onClick={() => canvas?.setColor(colour)}
            />
          ))}
        </div>
      </div>
    </div>
  );
}

import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import type { FormQuestion } from "../../../storage/rows/form.ts";
import { Form_storePhoto } from "../photo-answers.ts";
import { Acti_dispatch, ActivityStore } from "../visit-store.ts";
import { Form_changeQuestion } from "./form-state.ts";

type Tell = (question: FormQuestion) => void;
let tellAnswered: Tell | undefined;

/** For the page that shows the forms: tells it of each picture in them, also of one that is stored after it has closed. */
export function Form_followPictures(tell: Tell): void {
  tellAnswered = tell;
}

const beingSaved = new Set<Promise<unknown>>();

/** For whoever finishes a form just after a picture was taken or drawn. */
export const Form_picturesSaved = (): Promise<unknown> => Promise.allSettled(beingSaved);

/**
 * Keeps a photo or a signature for the open visit, and answers the question with it. Gives the file's number, or
 * nothing when other forms are open by then: they may ask the same about another unit.
 */
export function Form_savePhotoAnswer(question: FormQuestion, image: string): Promise<number | undefined> {
  const saving = saveAnswer(question, image).finally(() => beingSaved.delete(saving));
  beingSaved.add(saving);
  return saving;
}

async function saveAnswer(question: FormQuestion, image: string): Promise<number | undefined> {
  const opening = ActivityStore.get().form?.opening;
  const { fileId } = await Form_storePhoto(ActivityStore.get().visitId ?? null, image);
  if (ActivityStore.get().form?.opening !== opening) return undefined;
  // The forms are stored with each answer: the picture itself stands elsewhere.
  Form_changeQuestion(question, (asked) => ({ ...asked, valid: true, data: fileId, tempSigData: undefined }));
  tellAnswered?.(question);
  return fileId;
}

/** The photo itself stays, and is sent. */
export function Form_clearPhotoAnswer(question: FormQuestion): void {
  Form_changeQuestion(question, ({ data: _, ...asked }) => ({ ...asked, valid: !asked.mandatory }));
}

/** While the camera does not work, nobody has to take photos. */
export function Form_setCameraFailed(hasFailed: boolean): void {
  Logg_trackEvent("Start", { label: "activity.setCameraFailed" });
  Acti_dispatch({ actionType: "SET_CAMERA_FAILED", data: hasFailed });
}

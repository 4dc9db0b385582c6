/*
 * Shows a fixed picture and a request to update the app, with no button to answer or go on.
 */
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";

export function PF_QuestionNotRecognised() {
  return (
    <div className="PF_QuestionNotRecognised_root">
      <img src="res/help.svg" className="img-responsive" width={150} alt="" />
      <h2>
        {I18N_pickCurrent({
          enGB: "We dont recognise this question type! It might be new, please try updating your app.",
        })}
      </h2>
    </div>
  );
}

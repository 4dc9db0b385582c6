import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import "./camera.css";

/** Stands in the place of a photo or video that is on its way: the `loading` of `Flow_withFileUrl`. */
export function AppCore__flow__ElementCamera__LoadingState() {
  return (
    <div className="AppCore__flow__ElementCamera__LoadingState">
      <quelby-icon icon-name="play" />
      <div className="AppCore__flow__ElementCamera__LoadingState_inner">
        <quelby-spinner /> {I18N_pickCurrent({ enGB: "Loading" })}
      </div>
    </div>
  );
}

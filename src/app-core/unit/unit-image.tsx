/*
 * Draws the picture of one unit in its own box, using the image function handed in, with the
 * "missing-unit" image where the unit has none or is not held.
 */
import { AppCore_tryRender, type GuardDeps } from "../error/try-render.tsx";
import type { renderCachedImage } from "../media/cached-image.tsx";
import { Unit_image, type UnitRef } from "./unit-ref.ts";
import "./unit.css";

type Props = {
  deps: GuardDeps;
  unit: UnitRef;
  renderCachedImage: typeof renderCachedImage;
};

export function AppCore__unit__UnitImage({ deps, unit, renderCachedImage }: Props) {
  return AppCore_tryRender(deps, () => (
    <div className="AppCore__unit__UnitImage">
      {renderCachedImage(Unit_image(unit) ?? deps.getImage("missing-unit"))}
    </div>
  ));
}

/*
 * Draws a row of units, each with its picture and name. A unit without a picture gets the
 * "missing-unit" image, and one that is not held gets the general name from `Unit_displayName`.
 */
import { AppCore_tryRender, type GuardDeps } from "../error/try-render.tsx";
import type { renderCachedImage } from "../media/cached-image.tsx";
import { Unit_displayName, Unit_image, type UnitRef } from "./unit-ref.ts";
import "./unit.css";

/**
 * Builds the class names: `named("__unit")` gives "AppCore__unit__UnitChips__unit", and `named()`
 * the bare block name.
 */
const named = (name = "") => `AppCore__unit__UnitChips${name}`;

type Props = { deps: GuardDeps; units: readonly UnitRef[]; renderCachedImage: typeof renderCachedImage };

/** Names units with their pictures, also those that this device does not hold. */
export function AppCore__unit__UnitChips({ deps, units, renderCachedImage }: Props) {
  return AppCore_tryRender(deps, () => (
    <div className={named()}>
      {units.map((unit) => (
        <div key={unit.id} className={named("__unit")}>
          {renderCachedImage(Unit_image(unit) ?? deps.getImage("missing-unit"), named("__image"))}
          <span className={named("__name")}>{Unit_displayName(deps, unit)}</span>
        </div>
      ))}
    </div>
  ));
}

/*
 * Lets people answer with units, picked from a dropdown or scanned. The outer component asks for
 * the units when its box comes near and renders the state of that request; once they are there,
 * UnitChoice works out which can be chosen and which are picked. Dropdown and scanner both end in
 * pick, and each change, removal included, is written as a whole new list of ids. With a limit of
 * one the dropdown itself shows the pick; otherwise the picks stand above it.
 */
import { useEffect, useMemo, useRef, useState } from "react";
import { Util_unique } from "../../../base/util/collections.ts";
import { NO_UNITS_AVAILABLE } from "../../../engine/answer-model.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import type { Unit } from "../../../storage/rows/unit.ts";
import { AppCore__ui__SelectedOption } from "../../dropdown/selected-option.tsx";
import { PromiseState_render } from "../../ui/promise-state.tsx";
import { AppCore_renderAsync } from "../../ui/render-async.tsx";
import { AppCore__ui__Warning } from "../../ui/warning.tsx";
import { whenNear } from "../../ui/when-near.ts";
import { AppCore__unit__UnitDropdown } from "../../unit/unit-dropdown.tsx";
import { AppCore__unit__UnitImage } from "../../unit/unit-image.tsx";
import { Unit_displayName, Unit_toUnknown, type UnitRef } from "../../unit/unit-ref.ts";
import { Flow_Question } from "../question.tsx";
import { unitChoices } from "../unit-choices.ts";
import { haveBarcodes, UnitScanner } from "../unit-scanner.tsx";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";
import "./picks.css";

type Common = AnsweringProps<"unit-select"> &
  Pick<WidgetServices, "renderCachedImage" | "barcodeScanForUnits"> & {
    /** The units to choose from, and their ancestors. */
    unitIds: number[];
    /**
     * Decides which units are candidates and whether the scanner is shown.
     */
    unitTypes: number[];
    /**
     * Null or undefined sets no limit. With 1, a new pick replaces the old one instead of joining
     * it.
     */
    maxUnits?: number | null;
  };
type Props = Common & Pick<WidgetServices, "allUnitsState" | "needUnits">;
type ChoiceProps = Common & { allUnits: Unit[] };

const named = (name: string) => `AppCore__flow__ElementUnitSelect${name}`;

/** The device may hold thousands of units: they are read once the element comes into view. */
export function AppCore__flow__ElementUnitSelect({ allUnitsState, needUnits, ...props }: Props) {
  // The box stands outside the rendering of the promise, so it is there to be watched before any
  // units are.
  const place = useRef<HTMLDivElement>(null);
  // What whenNear returns becomes the effect's clean-up. A needUnits that is a new function on
  // each render would start the watch anew each time.
  useEffect(() => whenNear(place.current!, needUnits), [needUnits]);
  return (
    <Flow_Question {...props}>
      <div ref={place} className={named("")}>
        {PromiseState_render(props.deps, allUnitsState, (allUnits) => (
          <UnitChoice {...props} allUnits={allUnits} />
        ))}
      </div>
    </Flow_Question>
  );
}

function UnitChoice(props: ChoiceProps) {
  const { deps, unitIds, allUnits, unitTypes, maxUnits, renderCachedImage, barcodeScanForUnits } = props;
  // Goes through the units again only when one of the three arrays is replaced, so callers should
  // pass the same arrays as long as nothing changed.
  const { knownUnits, candidates, ancestors } = useMemo(
    () => unitChoices({ unitIds, allUnits, unitTypes }),
    [unitIds, allUnits, unitTypes],
  );
  const pickedIds = idsOf(props.answerValue);
  // A colleague may have picked one that this device does not hold.
  const picked = pickedIds.map((id): UnitRef => knownUnits.get(id) ?? Unit_toUnknown(id));
  const isSingle = maxUnits === 1;
  // With a limit of one, a pick that is no candidate is added to the dropdown's units so that its
  // name can still show: candidates 1, 2 and 3 with pick 9 make four. The comparison is by object,
  // not by id, and relies on unitChoices giving the same objects in knownUnits and candidates.
  const isForeign = isSingle && picked[0] && !candidates.includes(picked[0] as Unit);
  const units = isForeign ? [...candidates, picked[0]!] : candidates;
  // What a scan may find. Picked units are left out so that they are not added twice, except with
  // a limit of one, where a pick merely replaces.
  const offered = isSingle ? candidates : candidates.filter((unit) => !picked.includes(unit));

  const answer = (ids: number[]) => void Flow_writeAnswer(props, "unit-select", ids);
  // Null is the dropdown's way to say cleared. Additions start from currentValue, asked at the
  // time of the pick, because a scan can end well after the render that began it. If 2 and 3 are
  // current, picking 1 writes 2, 3, 1.
  const pick = (id: number | null) => {
    if (id === null) answer([]);
    else answer(isSingle ? [id] : [...idsOf(props.currentValue()), id]);
  };

  // With a limit of 2 the dropdown goes at the second pick and returns when one is removed;
  // without a limit, or with a limit of one, it stays.
  return (
    <>
      {!isSingle && picked.length > 0 && (
        <div className={named("__selectedUnits")}>
          {picked.map((unit) => (
            <AppCore__ui__SelectedOption
              key={unit.id}
              label={Unit_displayName(deps, unit)}
              leftNode={<AppCore__unit__UnitImage {...{ deps, unit, renderCachedImage }} />}
              onRemove={() => answer(idsOf(props.currentValue()).filter((id) => id !== unit.id))}
            />
          ))}
        </div>
      )}
      {(isSingle || maxUnits == null || maxUnits > picked.length) && (
        <AppCore__unit__UnitDropdown
          deps={deps}
          units={units}
          ancestors={ancestors}
          selectedUnitId={isSingle ? pickedIds[0] : null}
          hiddenUnitIds={isSingle ? undefined : pickedIds}
          onSelect={pick}
          renderCachedImage={renderCachedImage}
          hasErrors={props.validationMessages.length > 0}
        />
      )}
      {barcodeScanForUnits &&
        AppCore_renderAsync(
          deps,
          allUnits,
          () => haveBarcodes(unitTypes, barcodeScanForUnits.fetchUnitType),
          (areThere) =>
            areThere && (
              <UnitScanner deps={deps} units={offered} scan={barcodeScanForUnits.scan} onPick={pick} />
            ),
        )}
      {props.required && props.answerValue === NO_UNITS_AVAILABLE && <NoUnitsWarning {...deps} />}
    </>
  );
}

/**
 * The answer can also be null or the mark for no available units, and both count as nothing
 * picked. Repeated ids are merged, so 2, 2, 1 counts as two picks and React gets no duplicate
 * keys.
 */
function idsOf(value: Props["answerValue"]): number[] {
  return Array.isArray(value) ? Util_unique(value) : [];
}

function NoUnitsWarning({ language }: { language: string }) {
  // Kept here and not in the answer, so the warning is back when the element is mounted anew.
  const [hideWarning, setHideWarning] = useState(false);
  if (hideWarning) return null;
  const message = I18N_pick(language, {
    enGB: "This answer is no longer required because there are no available units. Please contact the system admin if you think there has been a mistake.",
  });
  return (
    <div className={named("__warning")}>
      <AppCore__ui__Warning message={message} onClear={() => setHideWarning(true)} />
    </div>
  );
}

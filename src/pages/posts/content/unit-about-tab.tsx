import { UI_KeyValue } from "../../../app-core/ui/key-value.tsx";
import { Util_timeFromText } from "../../../base/util/date-value.ts";
import type { Unit } from "../../../storage/rows/unit.ts";

/** The unit's identifiers, then its fields. */
export function Unit_AboutTab({ unit: { foreignIds, data } }: { unit: Unit }) {
  const fields = Object.entries(data ?? {}).filter(([name]) => name !== "image");
  return (
    <div className="Unit_AboutTab_root">
      {Object.entries(foreignIds ?? {}).map(([name, value]) => (
        <UI_KeyValue key={`id ${name}`} keyName={name} value={value as string} />
      ))}
      {fields.map(([name, value]) => (
        <UI_KeyValue key={name} keyName={name} value={asTime(value) ?? value} />
      ))}
    </div>
  );
}

/** The value of a field, if it is a time: those are stored as texts, too. */
const asTime = (value: unknown) => (typeof value === "string" ? Util_timeFromText(value) : null);

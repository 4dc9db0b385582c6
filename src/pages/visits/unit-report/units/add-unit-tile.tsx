import { UI_Icon } from "../../../../app-core/ui/icon.tsx";
import "../../../../css/icons.css";
import "./unit-report.css";

type Props = { icon: string; label: string; onClick: () => void };

/** A tile before the units of a section, with which people add one. */
export function AddUnitTile({ icon, label, onClick }: Props) {
  return (
    <button type="button" className="add-unit-button" onClick={onClick}>
      <span className="product-image">{UI_Icon(icon)}</span>
      <span className="product-brand">{label}</span>
    </button>
  );
}

import { memo } from "react";
import type { InfoPill, UnitInstanceId } from "../../../storage/rows/unit-report.ts";
import { Rpts_ElementTag } from "./units/element-tag.tsx";
import { UnitTile } from "./units/unit-tile.tsx";

type Props = {
  unitId: UnitInstanceId;
  onClick: (unitId: UnitInstanceId) => void;
  handleDelete?: (unitId: UnitInstanceId) => void;
  isSelected?: boolean;
  image?: string | null;
  primaryText?: string | null;
  secondaryText?: string | null;
  tertiaryText?: string | null;
  /** The tags lie over the picture or stand below the texts, as `tagsPosition` says. */
  tags?: readonly InfoPill[];
  tagsPosition?: "bottom-right" | "under" | "none";
};

/** A unit, to be tapped. Drawn again only when something of it changes. */
export const ReportButton = memo(function ReportButton(props: Props) {
  const { unitId, onClick, handleDelete, isSelected, image, tags = [], tagsPosition = "none" } = props;
  // biome-ignore lint/suspicious/noArrayIndexKey: they have no names
  const drawn = tags.length > 0 && tags.map((info, index) => <Rpts_ElementTag key={index} info={info} />);
  return (
    <UnitTile
      image={image}
      isSelected={isSelected}
      onClick={() => onClick(unitId)}
      onDelete={handleDelete && (() => handleDelete(unitId))}
      brand={props.secondaryText}
      name={props.primaryText}
      overPicture={tagsPosition === "bottom-right" && <span className="product-image-tags">{drawn}</span>}
    >
      {props.tertiaryText && <span className="product-code">{props.tertiaryText}</span>}
      {tagsPosition === "under" && <span className="element-tag-zone">{drawn}</span>}
    </UnitTile>
  );
});

import { Children, type ReactElement, type ReactNode } from "react";
import { UI_LongList } from "../../../../app-core/ui/long-list.tsx";

/** Tiles side by side: the first ones at once, the others as people scroll to them. */
export function TileList({ children }: { children: ReactNode }) {
  const tiles = Children.toArray(children) as ReactElement[];
  return <UI_LongList rows={tiles.map((tile) => () => <li key={tile.key}>{tile}</li>)} first={30} />;
}

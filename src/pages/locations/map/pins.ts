/*
 * Keeps the marks on a Leaflet map in step with a list of locations. `show` takes the list, the
 * own ids and the selection; `draw` asks the cluster index for what is in view and can be repeated
 * after each move. Every drawing compares the marks it needs with those of the last one by key:
 * known marks stay, new ones are added and the rest are removed.
 */
import { type Map as LeafletMap, type Marker, type MarkerOptions, marker } from "leaflet";
import Supercluster from "supercluster";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import type { Location } from "../../../storage/rows/location.ts";
import { isOnMap } from "./first-view.ts";
import { clusterIcon, pinIcons } from "./icons.ts";

/**
 * The state is the name of the icon that a pin has now. New marks start with an empty one, and
 * groups keep it.
 */
type Drawn = { marker: Marker; state: string };

/**
 * The locations on a map, with one mark for those that lie close together. Only marks that differ change, so that
 * nothing flickers while the map moves.
 */
export class Pins {
  private locations: readonly Location[] = [];
  private groups = emptyGroups();
  private drawn = new Map<string, Drawn>();

  constructor(
    private readonly map: LeafletMap,
    private readonly onTap: (location: Location) => void,
  ) {}

  show(locations: readonly Location[], ownIds: ReadonlySet<number>, selectedId?: number): void {
    // Compares the array itself, not its content: a changed list has to come as a new array. A
    // mere change of selection skips the costly building of the index.
    if (locations !== this.locations) {
      this.locations = locations;
      this.groups = emptyGroups().load(locations.filter(isOnMap).map(toPoint));
    }
    // Replaced at each `show` and kept, so that a `draw` after a move still knows the ids and the
    // selection.
    this.iconOf = ({ id }) => {
      const isSelected = id === selectedId;
      if (ownIds.has(id)) return isSelected ? "ownSelected" : "own";
      return isSelected ? "nearbySelected" : "nearby";
    };
    this.draw();
  }

  /** Draws what is in view, and a little around it. */
  draw(): void {
    // Adds 30% on each side: a view 400 pixels wide is drawn for 640, so marks near the edge are
    // there before they come into view.
    const bounds = this.map.getBounds().pad(0.3);
    const view = [bounds.getWest(), bounds.getSouth(), bounds.getEast(), bounds.getNorth()] as const;
    // Marks that are still needed move from the old map to the new one. What is left in the old
    // map after the loop is out of view or regrouped and is taken off.
    const old = this.drawn;
    this.drawn = new Map();
    for (const { properties, geometry } of this.groups.getClusters([...view], this.map.getZoom())) {
      // GeoJSON puts the longitude first, Leaflet the latitude.
      const [lng, lat] = geometry.coordinates as [number, number];
      if ("location" in properties) this.drawPin(properties.location, old);
      else this.drawGroup(properties.cluster_id, properties.point_count, [lat, lng], old);
    }
    for (const { marker } of old.values()) marker.remove();
  }

  private iconOf: (location: Location) => keyof typeof pinIcons = () => "own";

  private drawPin(location: Location, old: Map<string, Drawn>): void {
    const { id, name, xCoord, yCoord } = location;
    // A change of place or name gives another key and so a new marker. The icon is not part of it:
    // selecting a pin changes the icon of the marker that stands, which keeps the keyboard focus
    // on it.
    const key = `${id} ${xCoord} ${yCoord} ${name}`;
    const state = this.iconOf(location);
    const drawn = this.take(key, old, () =>
      this.add([xCoord, yCoord], { icon: pinIcons[state], title: name }, () => this.onTap(location)),
    );
    if (drawn.state !== state) drawn.marker.setIcon(pinIcons[state]);
    drawn.state = state;
  }

  private drawGroup(id: number, count: number, place: [number, number], old: Map<string, Drawn>): void {
    const title = `${count} ${I18N_pickCurrent({ enGB: "locations" })}`;
    // Known by count and place, such as "3 at 51.5,0", so a group that looks the same stays as it
    // is. A tap zooms to where the group falls apart.
    this.take(`${count} at ${place}`, old, () =>
      this.add(place, { icon: clusterIcon(count), title }, () =>
        this.map.setView(place, this.groups.getClusterExpansionZoom(id)),
      ),
    );
  }

  /** The mark as it stands, or else a new one. */
  private take(key: string, old: Map<string, Drawn>, make: () => Marker): Drawn {
    // `make` also puts the marker on the map, so it must run only when there is no old one.
    const drawn = old.get(key) ?? { marker: make(), state: "" };
    old.delete(key);
    this.drawn.set(key, drawn);
    return drawn;
  }

  private add(place: [number, number], options: MarkerOptions, tap: () => void): Marker {
    return marker(place, options)
      .on("click", tap)
      .on("keydown", ({ originalEvent }) => {
        if (originalEvent.key !== "Enter" && originalEvent.key !== " ") return;
        // Stops the space bar from scrolling the page.
        originalEvent.preventDefault();
        tap();
      })
      .addTo(this.map);
  }
}

/** From zoom 16 on each location stands alone. */
const emptyGroups = () =>
  new Supercluster<{ location: Location }>({ radius: 56, extent: 256, maxZoom: 15 }).load([]);

const toPoint = (location: Location) => ({
  type: "Feature" as const,
  properties: { location },
  geometry: { type: "Point" as const, coordinates: [location.yCoord, location.xCoord] },
});

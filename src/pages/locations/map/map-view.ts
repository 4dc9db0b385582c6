/*
 * Wraps a Leaflet map with zoom and recenter buttons, the device's marker and the pins. The
 * constructor sets the first view before it listens for moves, so that only later moves count as
 * the person's. Each such move redraws the pins and is then reported through the handlers. The
 * owner calls `setPosition` when the position changes and `remove` at the end.
 */
import { Control, DomEvent, DomUtil, Map as LeafletMap, type Marker, marker, tileLayer } from "leaflet";
import { settings } from "../../../base/settings.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import type { Location } from "../../../storage/rows/location.ts";
import type { FirstView } from "./first-view.ts";
import { userIcon } from "./icons.ts";
import { Pins } from "./pins.ts";
import "leaflet/dist/leaflet.css";

/**
 * Leaflet puts this text on the map as HTML, hence the links.
 */
const attribution = `© ${link("https://www.openstreetmap.org/copyright", "OpenStreetMap")},
  © ${link("https://carto.com/attributions", "CARTO")}`;
const maxZoom = 20;

type Handlers = {
  /** After a pan or a zoom. */
  onMove: (map: LeafletMap) => void;
  onBackgroundTap: () => void;
  onPinTap: (location: Location) => void;
};

/** A map with the device's position and pins on it. */
export class MapView {
  readonly pins: Pins;
  private readonly map: LeafletMap;
  /**
   * Made as a field because two methods use it: `addRecenter` places it in its bar, and
   * `setPosition` changes that bar, so the former has to run first.
   */
  private readonly recenter = DomUtil.create("a", "recenter");
  private user?: Marker;
  /**
   * Turns true at the first reported move and stays so; from then on `beginWith` does nothing.
   */
  private isMoved = false;

  constructor(
    place: HTMLElement,
    view: FirstView,
    private readonly handlers: Handlers,
  ) {
    // Leaflet's own zoom control is left out because `addZoom` adds one with translated titles.
    this.map = new LeafletMap(place, { maxZoom, worldCopyJump: true, zoomControl: false });
    this.addZoom();
    this.map.attributionControl.setPrefix(false);
    this.setView(view);
    // Without an address the map has no background, but pins and controls work all the same.
    if (settings.mapTilesUrl) {
      const address = `${settings.mapTilesUrl}/light_all/{z}/{x}/{y}.png`;
      tileLayer(address, { subdomains: "abcd", maxZoom, attribution }).addTo(this.map);
    }
    this.addRecenter();
    this.pins = new Pins(this.map, (location) => {
      handlers.onPinTap(location);
      // This pan ends in a "moveend" too, so a tap on a pin can lead to a new search and counts as
      // a move.
      this.map.panTo([location.xCoord, location.yCoord]);
    });
    this.map.on("click", handlers.onBackgroundTap);
    this.map.on("moveend", this.onMove); // a zoom ends with this event, too
  }

  /** Gives the map another first view, for as long as the person has not moved it. */
  beginWith(view: FirstView): void {
    if (this.isMoved) return;
    // An unanimated change of view fires "moveend" at once. With the listener on, it would set
    // `isMoved` and start a search. The pins are not redrawn here and wait for the next `show` or
    // move.
    this.map.off("moveend", this.onMove);
    this.setView(view);
    this.map.on("moveend", this.onMove);
  }

  /**
   * An arrow function in a field keeps `this` and is one and the same function for `on` and `off`;
   * a new function at each call could not be taken off again.
   */
  private onMove = () => {
    this.isMoved = true;
    this.pins.draw();
    this.handlers.onMove(this.map);
  };

  private setView(view: FirstView): void {
    if ("bounds" in view) this.map.fitBounds(view.bounds, { animate: false, padding: [48, 48] });
    else this.map.setView(view.center, view.zoom, { animate: false });
  }

  setPosition(lat: number | null, lon: number | null): void {
    const isKnown = lat !== null && lon !== null;
    this.recenter.parentElement!.classList.toggle("disabled", !isKnown);
    this.recenter.ariaDisabled = String(!isKnown);
    // Assigning `onclick` replaces the former handler, so a tap uses the latest position alone.
    // The default is prevented because the link's "#" would change the page's address.
    this.recenter.onclick = (event) => {
      event.preventDefault();
      if (isKnown) this.map.panTo([lat, lon]);
    };
    // The marker is made anew for each position; the old one has to go first, or both would stay
    // on the map.
    this.user?.remove();
    this.user = undefined;
    if (!lat || !lon) return;
    this.user = marker([lat, lon], {
      icon: userIcon,
      interactive: false,
      keyboard: false,
      zIndexOffset: 700,
    }).addTo(this.map);
  }

  remove(): void {
    this.map.off("moveend", this.onMove); // after a resize the event comes late, also from a map that was removed
    this.map.remove();
  }

  private addZoom(): void {
    const zoomInTitle = I18N_pickCurrent({ enGB: "Zoom in" });
    const zoomOutTitle = I18N_pickCurrent({ enGB: "Zoom out" });
    new Control.Zoom({ zoomInTitle, zoomOutTitle }).addTo(this.map);
  }

  private addRecenter(): void {
    const bar = DomUtil.create("div", "leaflet-bar leaflet-control");
    const label = I18N_pickCurrent({ enGB: "Show where I am" });
    Object.assign(this.recenter, { href: "#", role: "button", title: label, ariaLabel: label });
    this.recenter.innerHTML = '<span class="icon icon-mui-gps"></span>';
    bar.append(this.recenter);
    // Keeps a tap on the button from reaching the map, where it would count as a tap on the
    // background.
    DomEvent.disableClickPropagation(bar);
    const control = new Control({ position: "topleft" });
    control.onAdd = () => bar;
    control.addTo(this.map);
  }
}

function link(address: string, name: string): string {
  return `<a href="${address}" target="_blank" rel="noreferrer">${name}</a>`;
}

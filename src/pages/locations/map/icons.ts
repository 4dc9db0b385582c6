/*
 * Makes the Leaflet icons for locations, the device and clusters from inline SVG and CSS classes.
 */
import { type DivIcon, divIcon } from "leaflet";

const head = "M100 8a72 72 0 0 0-72 72c0 50 72 112 72 112s72-62 72-112a72 72 0 0 0-72-72z";
const tick = "M62 82l26 26 50-52";
const download = "M100 44v54M76 76l24 24 24-24M70 120h60";

/**
 * The anchor is the tip of the drop: its lowest point, 100 by 192 in a box of 200, lands at about
 * 24 by 46 in 48 pixels.
 */
const pin = (kind: string, symbol: string): DivIcon =>
  divIcon({
    className: `pin ${kind}`,
    iconSize: [48, 48],
    iconAnchor: [24, 46],
    html: `<svg viewBox="0 0 200 200" aria-hidden="true"><path class="st0" d="${head}"/><path class="st1" d="${symbol}"/></svg>`,
  });

export const pinIcons = {
  own: pin("own", tick),
  ownSelected: pin("own selected", tick),
  nearby: pin("nearby", download),
  nearbySelected: pin("nearby selected", download),
};

/**
 * Without an anchor Leaflet centres the icon on its place.
 */
export const userIcon = divIcon({ className: "gps-pulse", iconSize: [24, 24] });

/** Stands for locations that are too close to each other to be told apart. */
export const clusterIcon = (count: number): DivIcon =>
  divIcon({ className: "pin-cluster", iconSize: [48, 48], html: String(count) });

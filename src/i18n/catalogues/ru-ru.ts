/*
 * Supplies the Russian catalogue, which catalogue.ts imports on demand.
 */
import type { Catalogue } from "../catalogue.ts";

export const ruRU: Catalogue = {
  area: {},
  module: {},
  inline: {},
};

/*
 * Holds the demos for colours, icons and pictures, drawn from name lists, files under res/ and one
 * picture on the workspace server. The server's address depends on the customer in the data store,
 * so it is worked out when a demo is drawn and not at import. The lazy list asks for that same
 * picture in each of its 1000 entries, with a placeholder 203 pixels high until an entry is
 * rendered.
 */
import { Serv_serverUrl } from "../../api/server-url.ts";
import type { Demos } from "../../app-core/demo.tsx";
import { UI_Thumbnail } from "../../app-core/media/thumbnail.tsx";
import { UI_Icon } from "../../app-core/ui/icon.tsx";
import { UI_iconNames } from "../../app-core/ui/icon-names.ts";
import { UI_Lazy } from "../../app-core/ui/lazy.tsx";
import { UI_SVGCircle } from "../../app-core/ui/svg-circle.tsx";
import { DS_getData } from "../../base/store/get-data.ts";
import { UI_ImageCover } from "./image-cover.tsx";
import { pictures } from "./picture-list.ts";

/** A picture of the demo data, which the workspace server has. */
const serverPicture = () => `${Serv_serverUrl(DS_getData().customer)}/api/files/saltmarsh-marina`;

/**
 * Names of CSS variables without their leading dashes. The line break and its indent count as one
 * separator in Colours, but the string must not begin or end with white space, since nothing trims
 * it and an empty name would get a swatch.
 */
const themedColours = `primary-color primary-color-highlight secondary-color green-color
  green-color-background red-color red-color-button red-color-background`;
const staticColours = `backgroundGreen blue green orange pink purple red white grey1 grey5 grey6 grey8
  darkGrey lightGrey`;

/**
 * Turns each name into a swatch and a label with the same expression: "blue" gives var(--blue) in
 * both. The swatch reads the variable from the page's styles, so it follows them without a colour
 * value here. Names are the keys, so a list may not hold one twice.
 */
function Colours({ title, names }: { title: string; names: string }) {
  return (
    <section className="UI_Playground_colours">
      <h2>{title}</h2>
      {names.split(/\s+/).map((name) => (
        <div key={name} className="UI_Playground_colour">
          <div className="UI_Playground_swatch" style={{ backgroundColor: `var(--${name})` }} />
          {`var(--${name})`}
        </div>
      ))}
    </section>
  );
}

/**
 * The functions take no arguments, as these demos need neither the playground's state nor its
 * units.
 */
export const pictureDemos: Demos = {
  "color-palette": () => (
    <>
      <Colours title="Themed Colors" names={themedColours} />
      <Colours title="Static Colors" names={staticColours} />
    </>
  ),

  // Draws the whole icon list at once. The browser test counts these cells and looks for a glyph
  // in each, so a name without a glyph fails there.
  icons: () => (
    <div className="UI_Playground_icons">
      {UI_iconNames.map((name, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two names come twice
        <div key={at} className="UI_Playground_icon">
          {UI_Icon(name)}
        </div>
      ))}
    </div>
  ),

  "image-cover": () => (
    <>
      <div className="UI_Playground_box">
        <UI_ImageCover src="res/onboarding_1.jpg" maxHeight="300px" />
      </div>
      <div className="UI_Playground_box" style={{ height: 400 }}>
        <UI_ImageCover src="res/onboarding_1.jpg" />
      </div>
      <div className="UI_Playground_box">
        <UI_ImageCover src={serverPicture()} />
      </div>
    </>
  ),

  // The paths are relative, so they resolve against the address of the document; the part after #
  // plays no role in that.
  images: () => (
    <div className="UI_Playground_images">
      {pictures.map((path) => (
        <div key={path} className="UI_Playground_image">
          <img src={path} alt="" />
        </div>
      ))}
    </div>
  ),

  "lazy-list": () =>
    Array.from({ length: 1000 }, (_, at) => (
      <UI_Lazy
        // biome-ignore lint/suspicious/noArrayIndexKey: all are alike
        key={at}
        placeholder={<div style={{ height: 203 }} />}
        render={() => <img className="UI_Playground_lazy-picture" src={serverPicture()} alt="" />}
      />
    )),

  "profile-circle": () => (
    <>
      {(
        [
          [40, "var(--blue)"],
          [100, "var(--green)"],
        ] as const
      ).map(([size, color]) => (
        <div key={size} className="UI_Playground_box">
          <UI_SVGCircle url="res/graph.svg" size={size} color={color} />
        </div>
      ))}
    </>
  ),

  thumbnail: () => <UI_Thumbnail url="res/onboarding_1.jpg" />,
};

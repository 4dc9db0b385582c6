/*
 * Draws containers, rows and columns by turning layout properties into `flexboxgrid` class names.
 * Each component builds its own names and hands them to `place`, which removes the layout
 * properties and passes the rest to the element.
 */
import { createElement, type ReactNode } from "react";
import { classNames } from "../class-names.ts";
import "../../css/flexboxgrid.css";

type Breakpoint = "xs" | "sm" | "md" | "lg";
type Shared = { tagName?: string; className?: string; children?: ReactNode; [attribute: string]: unknown };

const alignments = [
  ...["start", "center", "end"],
  ...["top", "middle", "bottom"],
  ...["around", "between", "first", "last"],
];
const sizes = ["xs", "sm", "md", "lg", "xsOffset", "smOffset", "mdOffset", "lgOffset"];
/**
 * A new layout property must be listed here too, or `place` would pass it on as an attribute.
 */
const layout = ["tagName", "fluid", "reverse", ...alignments, ...sizes];

// A layout of twelve columns. The properties become class names of `flexboxgrid.css`.

export function UI_Grid(props: Shared & { fluid?: boolean }) {
  return place(props, [props.className, `flexboxgrid-container${props.fluid ? "-fluid" : ""}`]);
}

type Alignment = "start" | "center" | "end" | "top" | "middle" | "bottom";
type Spread = "around" | "between" | "first" | "last";
type RowProps = Shared & { reverse?: boolean } & { [Name in Alignment | Spread]?: Breakpoint };

export function UI_Row(props: RowProps) {
  // The property gives the alignment and its value the breakpoint: `center="xs"` becomes
  // `flexboxgrid-center-xs`.
  const aligned = alignments.map((name) => props[name] && `flexboxgrid-${name}-${props[name]}`);
  return place(props, [props.className, "flexboxgrid-row", ...aligned, props.reverse && "reverse"]);
}

type ColProps = Shared & { reverse?: boolean } & { [Name in Breakpoint]?: number | boolean } & {
  [Name in `${Breakpoint}Offset`]?: number;
};

export function UI_Col(props: ColProps) {
  // Compares with null so that a 0, as in `smOffset={0}`, still yields a class.
  const given = Object.keys(props).filter((name) => sizes.includes(name) && props[name] != null);
  const sized = given.map((name) => {
    const base = `flexboxgrid-col-${name.replace("Offset", "-offset")}`;
    // `xs={6}` becomes `flexboxgrid-col-xs-6`, `smOffset={2}` becomes
    // `flexboxgrid-col-sm-offset-2`, and a bare `md` becomes `flexboxgrid-col-md`.
    return Number.isInteger(props[name]) ? `${base}-${props[name]}` : base;
  });
  return place(props, [...sized, props.className, props.reverse && "reverse"]);
}

/** Draws the element, without the properties that have become class names. */
function place({ tagName = "div", ...props }: Shared, names: unknown[]) {
  const attributes = Object.entries(props).filter(([name]) => !layout.includes(name));
  return createElement(tagName, {
    ...Object.fromEntries(attributes),
    className: classNames(...names),
  });
}

import { notBuilt } from "../../shell/not-built.ts";

/** Stands for the widget of a feature that is still to come. */
export function MissingDemo({ name }: { name: string }) {
  notBuilt(name)();
  return <div className="UI_Playground_unrecognized">{name} is not built yet</div>;
}

/*
 * Puts a picture, with the element's label as its alternative text, inside Flow_Content; the
 * address comes through the caller's withCachedImageUrl, and a null address leaves the img without
 * a src.
 */
import { Flow_Content } from "../content.tsx";
import type { ElementProps, WidgetServices } from "../widget-contract.ts";
import "./content.css";

type Props = ElementProps & Pick<WidgetServices, "withCachedImageUrl"> & { url?: string };

const named = (name: string) => `AppCore__flow__ElementImageContent${name}`;

export function AppCore__flow__ElementImageContent(props: Props) {
  return (
    <Flow_Content {...props}>
      <div className={named("")}>
        {props.withCachedImageUrl(props.url, (address) => (
          <img className={named("__image")} src={address ?? undefined} alt={props.label} />
        ))}
      </div>
    </Flow_Content>
  );
}

/*
 * Shows a video's thumbnail as a button and puts the player in its place once pressed. Before that
 * it asks isOnline whether the server can be reached, with a pulse while it waits. If not, a page
 * takes the element's place and a click on it asks again.
 */
import { useEffect, useState } from "react";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { UI_Thumbnail } from "../../media/thumbnail.tsx";
import { AppCore_VideoPlayer } from "../../media/video-player.tsx";
import { AppCore__ui__NoInternetPage } from "../../ui/no-internet-page.tsx";
import { AppCore__ui__Pulse } from "../../ui/pulse.tsx";
import { Flow_Content } from "../content.tsx";
import type { ElementProps, WidgetServices } from "../widget-contract.ts";
import "./content.css";

type Props = ElementProps & Pick<WidgetServices, "isOnline"> & { url?: string };

const named = (name: string) => `AppCore__flow__ElementVideoContent${name}`;

/** Plays from the server, so it shows only while the server can be reached. */
export function AppCore__flow__ElementVideoContent(props: Props) {
  const { deps, label, url = "" } = props;
  // Null means no reply yet and shows the pulse, whereas false shows the page about the missing
  // connection.
  const [isOnline, setIsOnline] = useState<boolean | null>(null);
  const [isPlaying, setIsPlaying] = useState(false);
  // The state is left alone until the reply is there, so during a retry the page stays and does
  // not flash back to the pulse.
  const check = async () => setIsOnline(await props.isOnline());
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, and then when people ask for it
  useEffect(() => void check(), []);

  // These early returns must stay below the hooks, which React needs in the same order on each
  // render.
  if (isOnline === null) return <AppCore__ui__Pulse />;
  if (!isOnline) return <AppCore__ui__NoInternetPage deps={deps} onClick={check} />;
  // Without an address the thumbnail gets null, not a bare "?thumbnail=true".
  return (
    <Flow_Content {...props}>
      <div className={named("")}>
        {isPlaying ? (
          <AppCore_VideoPlayer deps={deps} url={url} autoPlay />
        ) : (
          <button
            type="button"
            className={named("__thumbnail")}
            aria-label={`${I18N_pick(deps.language, { enGB: "Play" })} ${label}`}
            onClick={() => setIsPlaying(true)}
          >
            <UI_Thumbnail url={url ? `${url}?thumbnail=true` : null} />
          </button>
        )}
      </div>
    </Flow_Content>
  );
}

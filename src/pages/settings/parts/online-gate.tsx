/*
 * Asks at a steady interval whether the server can be reached, and draws its children, a notice or
 * a spinner accordingly. The timer lives exactly as long as the component is mounted, so the view
 * follows the connection both ways.
 */
import type { ReactNode } from "react";
import { isOnline } from "../../../api/is-online.ts";
import { Base_Component } from "../../../app-core/base-component.tsx";
import { AppCore__ui__Spinner } from "../../../app-core/ui/spinner.tsx";
import { Util_second } from "../../../base/util/time.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { PageContent } from "./page.tsx";

type Props = { children: ReactNode; checkOnline?: typeof isOnline };

/**
 * Shows its content while the server answers, and else says why not. The content starts afresh each time: what a
 * person types must be kept outside.
 */
export class Sett_OnlineGate extends Base_Component<Props, { isOnline: boolean | null }> {
  /**
   * Null means that no answer has come yet. It must stay distinct from false, or the notice would
   * flash up before the first check.
   */
  override state = { isOnline: null };
  private timer?: ReturnType<typeof setInterval>;

  override componentDidMount() {
    // The first check runs only after one interval, so the spinner shows at least that long.
    this.timer = setInterval(this.check, Util_second);
  }

  override componentWillUnmount() {
    clearInterval(this.timer);
  }

  tryRender() {
    if (this.state.isOnline) return this.props.children;
    if (this.state.isOnline === false) return <NoConnection />;
    return (
      <PageContent className="spinner">
        <AppCore__ui__Spinner size={39} />
      </PageContent>
    );
  }

  private check = async () => {
    // Read from the props at each check, so a replacement passed in takes effect at the next one.
    const { checkOnline = isOnline } = this.props;
    this.setState({ isOnline: await checkOnline() });
  };
}

function NoConnection() {
  const reason = I18N_pickCurrent({
    enGB: "The settings you are trying to alter can only be changed when you have a valid internet connection.",
  });
  const remedy = I18N_pickCurrent({
    enGB: "To change these settings, connect using either WiFi or by turning mobile data on",
  });
  return (
    <PageContent className="no-connection">
      <h3>{I18N_pickCurrent({ enGB: "No connection" })}</h3>
      <p>
        {reason} {remedy}
      </p>
      <img className="map" src="res/map.png" alt="" />
    </PageContent>
  );
}

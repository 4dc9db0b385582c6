import { Base_Component } from "../../app-core/base-component.tsx";
import { type Time, Util_shortTimeAgo } from "./short-time-ago.ts";

/** Says how long ago something was, and keeps the text up to date. */
export class UI_TimeAgo extends Base_Component<{ time: Time }, { text: string }> {
  override state = { text: Util_shortTimeAgo(this.props.time) };
  private timer?: ReturnType<typeof setInterval>;

  override componentDidMount() {
    this.timer = setInterval(() => this.setState({ text: Util_shortTimeAgo(this.props.time) }), 1000);
  }

  override componentWillUnmount() {
    clearInterval(this.timer);
  }

  tryRender() {
    return <div>{this.state.text}</div>;
  }
}

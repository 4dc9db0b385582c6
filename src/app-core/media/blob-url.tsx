import { Component, type ReactNode } from "react";
import { AppCore_tryRender, type GuardDeps } from "../error/try-render.tsx";

type Props = {
  deps: GuardDeps;
  blob: Blob | null;
  /** Gets null until the blob has its address. */
  render: (objectUrl: string | null) => ReactNode;
};

/** Gives a blob an address for as long as it is shown. */
export class AppCore_BlobUrl extends Component<Props, { objectUrl: string | null }> {
  override state = { objectUrl: null as string | null };

  override componentDidMount() {
    this.create();
  }

  override componentDidUpdate({ blob }: Props) {
    if (blob === this.props.blob) return;
    this.release();
    this.create();
  }

  override componentWillUnmount() {
    this.release();
  }

  override render() {
    return AppCore_tryRender(this.props.deps, () => this.props.render(this.state.objectUrl));
  }

  private create() {
    const { blob } = this.props;
    this.setState({ objectUrl: blob && URL.createObjectURL(blob) });
  }

  private release() {
    if (this.state.objectUrl) URL.revokeObjectURL(this.state.objectUrl);
  }
}

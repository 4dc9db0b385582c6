import { Component, createRef, type ReactNode } from "react";
import { Util_has } from "../../base/util/objects.ts";
import { AppCore_tryRender, type GuardDeps } from "../error/try-render.tsx";
import "./photo.css";

type Props = {
  deps: GuardDeps;
  onFailure: () => void;
  /** Where the chosen camera is remembered, by its place in the list. */
  browserCameraDeviceIndexLookup: {
    get(): Promise<number | undefined>;
    set(index: number): Promise<void>;
  };
  children: (camera: Camera) => ReactNode;
  mediaDevices?: Pick<MediaDevices, "enumerateDevices" | "getUserMedia">;
};

type Camera = {
  videoElement: ReactNode;
  devices: MediaDeviceInfo[];
  /** Whether the live picture plays. */
  recording: boolean;
  /** Gives a JPEG whose longer side is at most `targetSize` pixels, or nothing without a live picture. */
  takePhoto(targetSize: number): Promise<Blob | undefined>;
  toggleCamera(): void;
};

type State = { currentDeviceIndex: number | null; devices: MediaDeviceInfo[]; recording: boolean };

/** Browsers give 640 by 480 unless asked for more. An `ideal` size never fails: a smaller camera gives what it can. */
const wishedSize = { width: { ideal: 1920 }, height: { ideal: 1080 } };

/** What browsers say of one camera: it was unplugged, or another program uses it. A person's refusal is about all. */
const failuresOfOne = ["OverconstrainedError", "NotReadableError", "AbortError"];

/** The cameras that a browser offers: the live picture of one of them, and a still photo of it. */
export class AppCore__photo__BrowserPhotoCapture extends Component<Props, State> {
  override state: State = { currentDeviceIndex: null, devices: [], recording: false };
  private readonly video = createRef<HTMLVideoElement>();
  private stream?: MediaStream;
  private latestStart = 0;
  private failedSinceChoice = 0;
  private removed = false;

  override async componentDidMount() {
    this.removed = false;
    try {
      await this.findCameras();
    } catch (error) {
      this.fail(error);
    }
  }

  override componentDidUpdate(_: Props, previous: State) {
    if (previous.currentDeviceIndex !== this.state.currentDeviceIndex) this.start();
  }

  override componentWillUnmount() {
    this.removed = true;
    stop(this.stream);
    this.stream = undefined;
  }

  override render() {
    const { deps, children } = this.props;
    const { devices, recording } = this.state;
    const { takePhoto, toggleCamera } = this;
    return AppCore_tryRender(deps, () =>
      children({ videoElement: this.renderVideo(), devices, recording, takePhoto, toggleCamera }),
    );
  }

  private renderVideo() {
    return (
      <div className="AppCore__photo__BrowserPhotoCapture">
        <video
          ref={this.video}
          className="AppCore__photo__BrowserPhotoCapture__video"
          autoPlay
          muted
          playsInline
          onPlaying={this.notePlaying}
        />
      </div>
    );
  }

  private async start() {
    const start = ++this.latestStart;
    const isLatest = () => start === this.latestStart && !this.removed;
    if (this.state.recording) this.setState({ recording: false });
    stop(this.stream);
    this.stream = undefined;
    try {
      const camera = this.state.devices[this.state.currentDeviceIndex!];
      if (!camera) throw new Error("There is no camera");
      const { deviceId } = camera;
      // Unless it has to be that camera, browsers may open the one that they prefer.
      const wanted = deviceId ? { deviceId: { exact: deviceId }, ...wishedSize } : wishedSize;
      const stream = await this.mediaDevices().getUserMedia({ audio: false, video: wanted });
      if (!isLatest()) return stop(stream);
      this.stream = stream;
      if (!deviceId) await this.findCameras();
      if (isLatest()) attach(stream, this.video.current!);
    } catch (error) {
      if (isLatest()) this.openNextOrFail(error);
    }
  }

  /** Where only the chosen camera fails, people still get a picture. Next time it is tried again. */
  private openNextOrFail(error: unknown) {
    const isOfOne = Util_has(error, "name") && failuresOfOne.includes(String(error.name));
    const isAnotherLeft = ++this.failedSinceChoice < this.state.devices.length;
    if (isOfOne && isAnotherLeft) this.setState({ currentDeviceIndex: this.nextDeviceIndex() });
    else this.fail(error);
  }

  /** The picture of an earlier camera may begin to play while the next one is still opening. */
  private notePlaying = () => {
    if (this.stream) this.setState({ recording: true });
  };

  /**
   * Browsers list the cameras by id only once the person has allowed one. Until then nobody knows the chosen one. Ends
   * when that is being opened.
   */
  private async findCameras() {
    const devices = await this.listCameras();
    const chosen = (await this.props.browserCameraDeviceIndexLookup.get()) ?? 0;
    const currentDeviceIndex = devices[chosen]?.deviceId ? chosen : 0;
    await new Promise<void>((resolve) => this.setState({ devices, currentDeviceIndex }, resolve));
  }

  private mediaDevices() {
    return this.props.mediaDevices ?? navigator.mediaDevices;
  }

  private async listCameras() {
    const devices = await this.mediaDevices().enumerateDevices();
    return devices.filter(({ kind }) => kind === "videoinput");
  }

  private fail(error: unknown) {
    if (this.removed) return;
    this.props.deps.reportError(error);
    this.props.onFailure();
  }

  private nextDeviceIndex(): number {
    const { currentDeviceIndex, devices } = this.state;
    return (currentDeviceIndex! + 1) % devices.length;
  }

  private toggleCamera = () => {
    const { currentDeviceIndex, devices } = this.state;
    if (currentDeviceIndex === null || devices.length === 0) return;
    const next = this.nextDeviceIndex();
    this.failedSinceChoice = 0;
    this.setState({ currentDeviceIndex: next });
    this.props.browserCameraDeviceIndexLookup.set(next).catch(this.props.deps.reportError);
  };

  private takePhoto = async (targetSize: number): Promise<Blob | undefined> => {
    const video = this.video.current;
    if (!this.stream || !video) return undefined;
    const { videoWidth, videoHeight } = video;
    const scale = Math.min(1, targetSize / videoWidth, targetSize / videoHeight);
    const canvas = document.createElement("canvas");
    canvas.width = videoWidth * scale;
    canvas.height = videoHeight * scale;
    canvas.getContext("2d")!.drawImage(video, 0, 0, canvas.width, canvas.height);
    return new Promise((resolve) => canvas.toBlob((photo) => resolve(photo ?? undefined), "image/jpeg", 1));
  };
}

function attach(stream: MediaStream, video: HTMLVideoElement) {
  try {
    video.srcObject = stream;
  } catch {
    video.src = URL.createObjectURL(stream as unknown as Blob);
  }
}

function stop(stream: MediaStream | undefined) {
  for (const track of stream?.getVideoTracks() ?? []) track.stop();
}

/*
 * Looks for a picture in the order of what is quickest to show: the app's own files, the blob in
 * the device's database, the copy of the device shell, and last a download. Each find goes into
 * the state, where a blob wins over a url. A load starts at mount and at each change of the url.
 */
import type { ReactNode } from "react";
import { Serv_isHttpError } from "../../api/http-error.ts";
import { err } from "../../base/log/crash-report.ts";
import { Util_withTimeout } from "../../base/util/async.ts";
import { cachedImages } from "../../storage/device-db/device-db.ts";
import { Imag_cacheImage, Imag_isAppImage } from "../../sync/pictures/image-cache.ts";
import { Base_Component } from "../base-component.tsx";
import { Base_commonDeps } from "../common-deps.ts";
import { AppCore_BlobUrl } from "./blob-url.tsx";

type Props = { url: string | null | undefined; render: (address: string | null) => ReactNode };
/** `url` is what to show while there is no blob. */
type State = { url: string; blob: Blob | null };

const nothingLoaded: State = { url: "res/category_icons/generic.png", blob: null };

/** Finds a picture on the device, or fetches it and keeps it there. Meanwhile there is a general picture. */
export class AppCore_CachedImageLoader extends Base_Component<Props, State> {
  override state = nothingLoaded;
  /**
   * Marks the newest load by object identity. A load whose mark was replaced, by a newer url or by
   * the unmount, can no longer change the state.
   */
  private latestLoad = {};

  override componentDidMount() {
    this.load();
  }

  override componentDidUpdate(previous: Props) {
    if (previous.url === this.props.url) return;
    // Otherwise the blob of the old url would go on showing under the new one.
    this.setState(nothingLoaded);
    this.load();
  }

  override componentWillUnmount() {
    this.latestLoad = {};
  }

  tryRender() {
    const { url, blob } = this.state;
    if (!blob) return this.props.render(url);
    return <AppCore_BlobUrl deps={Base_commonDeps()} blob={blob} render={this.props.render} />;
  }

  private async load() {
    const load = {};
    this.latestLoad = load;
    const show = <Key extends keyof State>(found: Pick<State, Key>) => {
      if (this.latestLoad === load) this.setState(found);
    };
    const { url } = this.props;
    if (!url) return;
    if (Imag_isAppImage(url)) return show({ url });
    try {
      const stored = await readCache(url);
      if (stored) return show({ blob: stored });
      const copy = await deviceCopy(url);
      if (copy) show({ url: copy });
      // Nothing comes back when the picture has been stored meanwhile.
      const blob = (await Imag_cacheImage(url)) ?? (await readCache(url));
      if (blob) show({ blob });
    } catch (error) {
      // A refusal with a status, such as 404, is not reported; a lost connection is. What shows
      // already stays in both cases.
      if (!isRefusal(error)) err(error, { extra: { url } });
    }
  }
}

const readCache = async (url: string) => (await cachedImages().get(url))?.data;

async function deviceCopy(url: string): Promise<string | undefined> {
  try {
    // A device that is too slow or fails counts as having no copy, so the download still starts.
    return await Util_withTimeout(100, async () => globalThis.deviceShell?.imageCache?.localAddress(url));
  } catch {
    return undefined;
  }
}

const isRefusal = (error: unknown) => Serv_isHttpError(error) && error.status !== undefined;

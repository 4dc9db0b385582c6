/*
 * Draws a file as an icon with its name and its size in readable form, where filePicture chooses
 * the icon; it handles no clicks itself.
 */
import { AppCore__ui__Spinner } from "../ui/spinner.tsx";
import { filePicture } from "./file-picture.ts";
import { UI_formatFileSize } from "./file-sizes.ts";
import "./media.css";

type Props = { fileName: string; fileSize: number; mimeType?: string | null; showSpinner?: boolean };

/** A file by its kind, name and size. Whoever shows it lets people open it. */
export function UI_FileButton({ fileName, fileSize, mimeType, showSpinner }: Props) {
  // The spinner takes only the place of the icon, so name and size can be read meanwhile.
  return (
    <div className="UI_FileButton">
      {showSpinner ? (
        <AppCore__ui__Spinner size={37.5} />
      ) : (
        <img className="UI_FileButton_icon" src={filePicture(fileName, mimeType)} alt="" />
      )}
      <div className="UI_FileButton_details">
        <div className="UI_FileButton_fileName">{fileName}</div>
        <div className="UI_FileButton_fileSize">{UI_formatFileSize(fileSize)}</div>
      </div>
    </div>
  );
}

import { fileAddress } from "../../areas/file-address.ts";
import { pictureId } from "./files.ts";

/** How the company wants the app to look. */
export const theme = {
  appName: "Millbrook Rounds",
  logo: fileAddress(pictureId("logo")),
  loginMessage: "Good morning! The kettle is on.",
  colors: { primary: "#7a4322", primaryHighlight: "#f3e4d8", secondary: "#2f7d6b", green: "#2a7f4f" },
  about: {
    shortName: "Millbrook",
    markdown: "**Millbrook Coffee Service** keeps 180 machines running between the river and the hills.",
  },
};

/*
 * Describes a guide that is read rather than filled in: first the hoist, the slings and the wind
 * limit, then a video and a link. There are no routes, so the two steps simply follow each other.
 */
import { fileAddress } from "../../../areas/file-address.ts";
import type { Workflow } from "../../../records.ts";
import { step } from "../../building/flows.ts";
import { liftVideo } from "../files.ts";

/**
 * The confirmation at the end is the only element that must be answered. The address of the video
 * is built from the file record, so it follows a new file id, whereas the picture is named by
 * hand. The refresher in the schedules uses id 5 and asks each user once.
 */
export const howToLiftABoat: Workflow = {
  id: 5,
  name: "How to lift a boat",
  type: "guide",
  adHoc: true,
  numberOfVersions: 1,
  flow: {
    id: "hoist",
    type: "section",
    steps: [
      step("hoist-read", "Before the lift", [
        {
          id: "hoist-picture",
          type: "image-content",
          label: "The hoist",
          url: fileAddress("saltmarsh-lift"),
        },
        {
          id: "hoist-text",
          type: "text-content",
          label: "Slings",
          sanitizedHTML:
            "<ul><li>Ask the owner where the slings go.</li><li>Keep them clear of the propeller and log.</li><li>Nobody stands under the load.</li></ul>",
        },
        {
          id: "hoist-wind",
          type: "text-content",
          label: "Wind",
          displayType: "problem",
          sanitizedHTML: "<p>No lifts above <b>22 knots</b>, however short.</p>",
        },
      ]),
      step("hoist-watch", "The lift", [
        {
          id: "hoist-video",
          type: "video-content",
          label: "Slowly, and stop at the first sling mark",
          url: fileAddress(liftVideo.fileId),
        },
        {
          id: "hoist-link",
          type: "link",
          label: "Lifting plan template",
          url: "https://example.com/lifting-plan",
        },
        { id: "hoist-read-it", type: "confirmation", label: "I have read this", required: true },
      ]),
    ],
  },
};

/*
 * Follows one photo from the camera dialog through the device's store to the server, and then
 * reads it again with the server switched off. Code handed to inApp runs in the page with the
 * app's own functions, while the workspace is inspected from the test.
 */
import { inApp } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test.use({ permissions: ["camera"] });

test("a photo is taken, sent, and shown from the device while the server is off", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people: [{ id: 1, name: "Ann Lee", language: "en-GB" }] });
  await signIn(page, workspace, "Ann Lee");
  await inApp(page, ({ createElement, Plat_Camera, Uplo_addPhoto, UI_closeDialog, UI_openDialog }) => {
    const addImage = async (dataUri: string) => {
      // The photo is stored under "visit" before the dialog closes, and the same key finds its
      // upload below.
      await Uplo_addPhoto("visit", dataUri);
      UI_closeDialog();
    };
    UI_openDialog({}, createElement(Plat_Camera, { addImage, cameraFailed: () => {} }));
  });
  await page.getByRole("button", { name: "Take photo" }).click();
  const storedPhotos = () => inApp(page, ({ main }) => main.photos().toArray());
  await expect.poll(storedPhotos).toMatchObject([{ status: "uploaded" }]);
  const [photo] = await storedPhotos();
  const [received] = workspace.tables.files.all();
  expect(received?.fileName).toBe(photo?.fileName);
  // Only what follows the comma of a data URI is the base64 content: "data:image/png;base64,AAAA"
  // gives "AAAA".
  expect((await workspace.contents.read(received!.fileId))?.toString("base64")).toBe(
    photo?.dataURI.split(",")[1],
  );

  // From here on the picture can come only from the device.
  workspace.isOff = true;
  const width = await inApp(page, async ({ uploadQueue }) => {
    const [upload] = await uploadQueue.getReportUploads("visit");
    const image = new Image();
    image.src = upload!.fileUploadData.fetchUrl!;
    // Rejects if the picture cannot be loaded, which fails the test.
    await image.decode();
    return image.naturalWidth;
  });
  expect(width).toBe(1080);
});

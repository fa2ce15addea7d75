/*
 * Connects a script command to a window with a picture: the command loads the file, has the
 * DebugWindowManager show the window and gives it the picture. The slider then changes only the
 * picture's opacity.
 */
#include "debug/panel/overlay/KVQ_MocksViewer.h"

#include "debug/panel/overlay/DebugWindowManager.h"
#include "engine/play/Driver.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/TextureImage.h"

DESCRIBE(KVQ_MocksViewer, Component) {
  FIELDS(currentMock, slider);
  FUNCTIONS(Close);
}

static DriverAnswer ShowMock(Driver&, const std::string& file) {
  DebugWindowManager* const windows = DebugWindowManager::Instance();
  if (!windows) return DriverAnswer::Error("only on a test device");
  // Loaded before the window is shown, so a file that cannot be read leaves the screen as it was.
  const TextureRef picture = Texture::Load(file);
  if (!picture) return DriverAnswer::Error("no picture; see the log");
  windows->ShowWindow<KVQ_MocksViewer>()->SetImage(picture);
  return DriverAnswer::Ok();
}

static const DriverCommand command("mock", "FILE.png", "lays a design picture over the screen",
                                   ShowMock);

void KVQ_MocksViewer::OnCreated() {
  // Slider and picture are optional fields, not required ones, so the methods here check them
  // before use.
  if (!slider) return;
  slider->changed.Add(this, &KVQ_MocksViewer::OnOpacitySliderChanged);
  // Takes over the slider's starting value, as the subscription above tells only of later changes.
  OnOpacitySliderChanged(slider->value());
}

void KVQ_MocksViewer::OnOpacitySliderChanged(float value) {
  if (currentMock) currentMock->SetAlpha(value);
}

void KVQ_MocksViewer::SetImage(TextureRef image) {
  if (currentMock) currentMock->SetPicture(std::move(image));
}

TextureRef KVQ_MocksViewer::GetImage() const {
  return currentMock ? currentMock->picture() : nullptr;
}

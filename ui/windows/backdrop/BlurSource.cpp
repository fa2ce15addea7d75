/*
 * Takes one screenshot when enabled, blurs it by scaling it down and up, and shows it in a
 * TextureImage until disabled.
 */
#include "ui/windows/backdrop/BlurSource.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Screen.h"
#include "engine/ui/graphics/TextureImage.h"

#include <algorithm>

DESCRIBE(BlurSource, Component) {
  FIELDS(strength);
}

// Made small, each pixel is the mean of many; made larger again, they run into one another.
static Picture Blurred(const Picture& sharp, float pixels) {
  constexpr int kSoftened = 4;
  // With pixels at 24, a screen of 1200 by 800 shrinks to 50 by 33 and grows again to 200 by 132.
  const int width = std::max(2, int(float(sharp.width()) / pixels));
  const int height = std::max(2, int(float(sharp.height()) / pixels));
  return sharp.Scaled(width, height).Scaled(width * kSoftened, height * kSoftened);
}

void BlurSource::OnEnabled() {
  const Picture screen = Screen::Screenshot();
  if (screen.empty()) return;
  // Turns design units into screen pixels. The floor of 1 keeps a strength of 0 from dividing by
  // zero.
  const float pixels = std::max(1.f, strength * Screen::fit().scale);
  GetOrAdd<TextureImage>()->SetPicture(Texture::FromPicture(Blurred(screen, pixels)));
}

void BlurSource::OnDisabled() {
  if (auto* const image = Get<TextureImage>()) image->SetPicture(nullptr);
}

/*
 * Plays one shot on the bow: OnFire hides the arrow on the string, and a chain of two routines
 * lets the string go and then draws it with a new arrow.
 */
#include "minigames/arrows/WordBow.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "minigames/frame/services/MinigameAudioController.h"

namespace KVQ::Minigames::ArrowWheel {

DESCRIBE(WordBow, Component) {
  REQUIRED(staticArrow);
  FIELDS(drawnSprite, releasedSprite, releaseTime, redrawTime, clip);
}

void WordBow::OnCreated() {
  bowImage = Get<Image>();
  staticArrow->SetActive(true);
}

void WordBow::OnFire() {
  PlaySound();
  staticArrow->SetActive(false);
  // With a second shot inside about 0.36 seconds, the first chain would put the arrow back too
  // early.
  StopAllRoutines();
  Show(drawnSprite);
  StartRoutine(OnRelease());
}

void WordBow::PlaySound() const {
  Audio().PlayOneShot(clip, 0.5f);
}

Routine WordBow::OnRelease() {
  co_await Seconds(releaseTime);
  Show(releasedSprite);
  co_await ReDraw();
}

Routine WordBow::ReDraw() {
  co_await Seconds(redrawTime);
  Show(drawnSprite);
  staticArrow->SetActive(true);
}

void WordBow::Show(const SpriteRef& sprite) const {
  bowImage->SetSprite(sprite);
  bowImage->SetNativeSize();
}

}  // namespace KVQ::Minigames::ArrowWheel

/*
 * Turns the word wheel and keeps its labels readable. Setup places the words and sets a speed from
 * the seconds per turn, IncreSpeed raises it, and SteppedSpin applies it at each fixed step. The
 * wheel stops when the game manager reports that play has ended.
 */
#include "minigames/arrows/ArrowWheelDisc.h"

#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/arrows/ArrowWheelGameManager.h"
#include "minigames/arrows/ArrowWheelUIController.h"
#include "minigames/frame/services/MinigameAudioController.h"

#include <cmath>

namespace KVQ::Minigames::ArrowWheel {

DESCRIBE(SteppedSpin, Component) {}

void SteppedSpin::OnFixedStep() {
  if (IsHeld()) return;
  // The remainder keeps the angle between -180 and 180, so 190 becomes -170 and the value cannot
  // grow without end.
  const float turned = object()->rotation() + 360 * rotationsPerSecond * Time::fixedStep();
  object()->SetRotation(std::remainder(turned, 360.f));
}

DESCRIBE(ArrowWheelDisc, Component) {
  REQUIRED(WordTexts, WheelSpin, face);
  FIELDS(clip);
}

// The game manager must already exist when the disc is created.
void ArrowWheelDisc::OnCreated() {
  ArrowWheelGameManager::Instance()->OnPlayingStateChanged.Add(
      this, &ArrowWheelDisc::OnPlayingStateChanged);
}

void ArrowWheelDisc::Setup(const std::vector<std::string>& words, float secondsPerRotation) {
  // A mismatch is logged but does not stop the setup: surplus words are dropped and surplus labels
  // are left blank.
  if (words.size() != WordTexts.size()) Log::Error("Words length doesn't match WordTexts length.");
  for (size_t i = 0; i < WordTexts.size(); ++i) {
    WordTexts[i]->SetText(i < words.size() ? words[i] : "");
    Tween::Scale(WordTexts[i]->object(), 1, 0.25f).From(0.3f).SetEase(Ease::kOutBack);
  }
  // Must not be given zero. At 8 seconds a turn the base is 0.125 turns a second, and the minus
  // sign below makes it clockwise.
  baseRotationSpeed = 1 / std::abs(secondsPerRotation);
  speedMultiplier = 1;
  WheelSpin->rotationsPerSecond = -baseRotationSpeed;
  object()->SetRotation(Random().FloatFromTo(0, 360));
  // The odd word always has the first label, so its colour must not always be the same.
  face->SetRotation(72.f * float(Random().Below(5)));
}

// The step is added, not multiplied: 1, 1.25, 1.5 times the base speed.
void ArrowWheelDisc::IncreSpeed() {
  speedMultiplier += speedMultiplierIncre;
  WheelSpin->rotationsPerSecond = -speedMultiplier * baseRotationSpeed;
}

void ArrowWheelDisc::PlaySound() const {
  Audio().PlayOneShot(clip, 0.9f);
}

void ArrowWheelDisc::Quiver() const {
  // Finishes a punch that is still running, so that quick repeats do not build on a half-scaled
  // face.
  Tween::CompleteAll(face);
  Tween::PunchScale(face, {0.025f, 0.025f}, 0.2f, 3);
}

// Cancels the disc's rotation after the frame's updates, which is what keeps the words level.
void ArrowWheelDisc::OnLateUpdate() {
  for (const Label* const word : WordTexts) word->object()->SetRotation(-object()->rotation());
}

}  // namespace KVQ::Minigames::ArrowWheel

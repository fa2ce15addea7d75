/*
 * Animates the lights and symbols around the reels, driven by the notices of a spin's course. A
 * start darkens each reel's light, a stop jolts the machine and may raise the suspense, and the
 * last stop clears it and lights the winners from the stored spin result. The running bulbs go on
 * apart from this and only change pace with the reels.
 */
#include "games/restaurant/slot/ReelEffects.h"

#include "app/NotificationCenter.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Particles.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/slot/LDQReelsController.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "ui/audio/Play.h"

#include <cmath>
#include <numbers>

namespace Larderlux {

DESCRIBE(ReelEffects, ALDQUIController) {
  REQUIRED(reels, lit, suspense, bulbs, sparkles);
}

void ReelEffects::OnUpdate() {
  constexpr float kBulbsInAWave = 4;
  const float wanted = LDQReelsController::spinStatus == LDQReelsController::IDLE ? 0.25f : 2.2f;
  // Moves a share of the way to the wanted pace each frame. The limit of 1 keeps a frame longer
  // than a quarter second from overshooting.
  lightsPace_ += (wanted - lightsPace_) * std::min(Time::delta() * 4, 1.f);
  lightsAt_ = std::fmod(lightsAt_ + lightsPace_ * Time::delta(), 1.f);
  float phase = lightsAt_;
  for (const SceneObject* const bulb : bulbs->children()) {
    bulb->Get<Image>()->SetAlpha(0.65f + 0.35f * std::sin(phase * 2 * std::numbers::pi_v<float>));
    // Each bulb is a quarter wave behind the one before: at phase 0.25 the first has alpha 1, the
    // second 0.65 and the third 0.3.
    phase -= 1 / kBulbsInAWave;
  }
}

void ReelEffects::Light(int reel, float alpha) const {
  Tween::KillAll(lit[reel]);
  Tween::Alpha(lit[reel], alpha, 0.18f);
}

void ReelEffects::OnSpinStarted() {
  for (int reel = 0; reel < LDQReelsController::kReels; ++reel) Light(reel, 0);
}

void ReelEffects::OnReelStopped(Notification& notification) {
  // A jolt cut off midway would leave the machine displaced, and the next would start from there.
  Tween::CompleteAll(object());
  Tween::PunchPosition(object(), {0, -7}, 0.16f, 1);
  if (notification.data["reel"].Int() != 1 || !reels->Anticipates()) return;
  for (const int reel : {0, 1}) Light(reel, 0.55f);
  Tween::Alpha(suspense, 1, 0.2f);
  PlaySound("SpinSuspense");
}

// Which symbols paid: a whole line, or the coins or bags in it.
static bool Won(LDQPayout payout, std::string_view symbol) {
  using enum LDQPayout;
  // Coin payouts light coins alone, while bag payouts light coins as well as bags.
  if (payout == Coin1 || payout == Coin2) return symbol == LDQSymbol::Coin;
  if (payout == Bag1 || payout == Bag2)
    return symbol == LDQSymbol::Bag || symbol == LDQSymbol::Coin;
  if (payout == EventSymbol) return symbol == LDQSymbol::EventSymbol;
  return payout != None;
}

void ReelEffects::OnAllReelsStopped() {
  Tween::KillAll(suspense);
  Tween::Alpha(suspense, 0, 0.2f);
  const std::optional<LDQSpin>& spin = LDQManager::Instance()->SpinResult;
  int winners = 0;
  for (int reel = 0; reel < LDQReelsController::kReels; ++reel) {
    const LDQReelSymbolItem& item = *reels->OnPayline(reel);
    const bool won = spin && Won(spin->payout, item.SymbolName());
    Light(reel, won ? 1 : 0);
    if (!won) continue;
    Tween::CompleteAll(item.symbol->object());
    // The delay counts winners, not reels: if reels 0 and 2 won, they start at 0 and 0.06 s.
    Tween::PunchScale(item.symbol->object(), {0.26f, 0.26f}, 0.5f, 2, 0.3f)
        .SetDelay(0.06f * static_cast<float>(winners++));
  }
  if (winners == LDQReelsController::kReels) sparkles->Play();
}

}  // namespace Larderlux

/*
 * Keeps a bar of how far the restaurant is from its next customer and animates the stars that
 * purchases earn. The numbers come from the restaurant content, so SetProgress has to hand that
 * over before the bar is counted or redrawn. A purchase plays through PlayEffects and
 * CollectStartToProgressBar, which either raises the bar or, when the customer has come, empties
 * it towards the star counter. A repair goes straight to that counter through PlayFixEffects.
 */
#include "games/restaurant/building/LDQShortTermRestaurantProgress.h"

#include "economy/counters/CurrencyParticles.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "games/restaurant/building/LDQRestaurantContent.h"
#include "games/restaurant/building/LDQRestaurantUI.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/model/LDQPlayer.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "ui/audio/Play.h"

namespace Larderlux {

DESCRIBE(LDQShortTermRestaurantProgress, Component) {
  REQUIRED(ShortTermProgressEffects, shortTermProgressText, progressBarSlider, glow);
}

static LDQStatViewStarCurrency& StarCounter() {
  return *LDQRestaurantUI::Instance()->FrontUI()->StarCurrency;
}

void LDQShortTermRestaurantProgress::SetProgress(LDQRestaurantContent* content) {
  restaurantContent = content;
  GetProgressNumber();
  ShowNumbers(activeObjects, totalNeeds);
  // A fill still running would overwrite the value set next.
  Tween::KillAll(progressBarSlider);
  progressBarSlider->SetValue(Share());
}

// Objects beyond those that the present customers needed are the stars held: 7 built with 5 needed
// so far leaves 2.
void LDQShortTermRestaurantProgress::HoldStars() {
  const int before =
      restaurantContent->TotalObjectsToGetCustomer(restaurantContent->NumCustomerStagesActive);
  LDQPlayer::Instance()->restaurantMapData.StarCollected =
      restaurantContent->NumObjectsActive - before;
  LDQPlayer::Instance()->SaveState();
}

// Refreshing also saves, through HoldStars. If the customers so far took 5 objects and the next
// comes at 9 in total, totalNeeds is 4, and 7 built objects show as 2/4.
void LDQShortTermRestaurantProgress::GetProgressNumber() {
  HoldStars();
  const int customers = restaurantContent->NumCustomerStagesActive;
  activeObjects = LDQPlayer::Instance()->restaurantMapData.StarCollected;
  totalNeeds = restaurantContent->TotalObjectsToGetCustomer(customers + 1) -
               restaurantContent->TotalObjectsToGetCustomer(customers);
}

void LDQShortTermRestaurantProgress::PlayEffects(const SceneObject* origin, int particlesAmount) {
  ShortTermProgressEffects->SetOrigin(origin);
  ShortTermProgressEffects->PlayParticles(particlesAmount, true);
  StartRoutine(CollectStartToProgressBar(0.7f));
}

void LDQShortTermRestaurantProgress::PlayFixEffects(const SceneObject* origin,
                                                    int particlesAmount) {
  FlyToCounter(origin, particlesAmount);
  StartRoutine(CollectStartToTop(0.7f));
}

Routine LDQShortTermRestaurantProgress::CollectStartToProgressBar(float dealy) {
  // HoldStars at the purchase leaves totalNeeds alone, so it still has the finished customer's
  // number until the refresh below replaces it.
  const int lastTotalNeeds = totalNeeds;
  GetProgressNumber();
  co_await Seconds(dealy);
  if (activeObjects != 0) {
    PlaySound("StarHeld");
    Pulse(1.15f);
    ShowNumbers(activeObjects, totalNeeds);
    Fill(Share(), 0.3f);
    Tween::Alpha(glow->object(), 0.4f, 0.2f);
    co_await Seconds(0.3);
    Tween::Alpha(glow->object(), 0, 0.2f);
    co_return;
  }
  // No stars held means that this purchase completed a customer. The old goal is shown as full
  // first, say 4/4, before its stars leave together and the next numbers appear.
  PlaySound("StarsReleased");
  Pulse(1.3f);
  ShowNumbers(lastTotalNeeds, lastTotalNeeds);
  Fill(1, 0.2f);
  Tween::Alpha(glow->object(), 1, 0.2f);
  co_await Seconds(0.4);
  FlyToCounter(ShortTermProgressEffects->object(), lastTotalNeeds);
  ShowNumbers(activeObjects, totalNeeds);
  Fill(Share(), 0.3f);
  Tween::Alpha(glow->object(), 0, 0.5f);
  co_await CollectStartToTop(0.7f);
}

Routine LDQShortTermRestaurantProgress::CollectStartToTop(float dealy) {
  co_await Seconds(dealy);
  StarCounter().UpdateStarAmount(true);
}

float LDQShortTermRestaurantProgress::Share() const {
  // The check avoids a division by zero and keeps a complete restaurant's bar full.
  return totalNeeds == 0 ? 1 : static_cast<float>(activeObjects) / static_cast<float>(totalNeeds);
}

// A complete restaurant shows its last customer's numbers.
void LDQShortTermRestaurantProgress::ShowNumbers(int done, int needed) {
  if (needed == 0) done = needed = restaurantContent->TotalObjectsToGetCustomer(1);
  shortTermProgressText->SetText(Format("{0}/{1}", done, needed));
}

void LDQShortTermRestaurantProgress::Pulse(float scale) {
  SceneObject* const text = shortTermProgressText->object();
  Sequence(this).Append(Tween::Scale(text, scale, 0.15f)).Append(Tween::Scale(text, 1, 0.15f));
}

void LDQShortTermRestaurantProgress::Fill(float share, float seconds) {
  // The new fill starts from where the bar stands, so one cut short goes on without a jump.
  Tween::KillAll(progressBarSlider);
  Tween::Number(progressBarSlider, progressBarSlider->value(), share, seconds,
                [this](float value) { progressBarSlider->SetValue(value); });
}

void LDQShortTermRestaurantProgress::FlyToCounter(const SceneObject* origin, int stars) {
  ShortTermProgressEffects->SetOrigin(origin);
  ShortTermProgressEffects->PlayParticles(StarCounter().object()->worldPosition(), stars, true);
}

}  // namespace Larderlux

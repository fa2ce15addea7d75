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

namespace Larderlux {

using This = LDQShortTermRestaurantProgress;
static const auto described =
    Describe<This, Component>("LDQShortTermRestaurantProgress")
        .Required("ShortTermProgressEffects", &This::ShortTermProgressEffects)
        .Required("shortTermProgressText", &This::shortTermProgressText)
        .Required("progressBarSlider", &This::progressBarSlider)
        .Required("glow", &This::glow);

static LDQStatViewStarCurrency& StarCounter() {
  return *LDQRestaurantUI::Instance()->FrontUI()->StarCurrency;
}

void This::SetProgress(LDQRestaurantContent* content) {
  restaurantContent = content;
  GetProgressNumber();
  ShowNumbers(activeObjects, totalNeeds);
  Tween::KillAll(progressBarSlider);
  progressBarSlider->SetValue(Share());
}

void This::HoldStars() {
  const int before =
      restaurantContent->TotalObjectsToGetCustomer(restaurantContent->NumCustomerStagesActive);
  LDQPlayer::Instance()->restaurantMapData.StarCollected =
      restaurantContent->NumObjectsActive - before;
  LDQPlayer::Instance()->SaveState();
}

void This::GetProgressNumber() {
  HoldStars();
  const int customers = restaurantContent->NumCustomerStagesActive;
  activeObjects = LDQPlayer::Instance()->restaurantMapData.StarCollected;
  totalNeeds = restaurantContent->TotalObjectsToGetCustomer(customers + 1) -
               restaurantContent->TotalObjectsToGetCustomer(customers);
}

void This::PlayEffects(const SceneObject* origin, int particlesAmount) {
  ShortTermProgressEffects->SetOrigin(origin);
  ShortTermProgressEffects->PlayParticles(particlesAmount, true);
  StartRoutine(CollectStartToProgressBar(0.7f));
}

void This::PlayFixEffects(const SceneObject* origin, int particlesAmount) {
  FlyToCounter(origin, particlesAmount);
  StartRoutine(CollectStartToTop(0.7f));
}

Routine This::CollectStartToProgressBar(float dealy) {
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

Routine This::CollectStartToTop(float dealy) {
  co_await Seconds(dealy);
  StarCounter().UpdateStarAmount(true);
}

float This::Share() const {
  return totalNeeds == 0 ? 1 : static_cast<float>(activeObjects) / static_cast<float>(totalNeeds);
}

// A complete restaurant shows its last customer's numbers.
void This::ShowNumbers(int done, int needed) {
  if (needed == 0) done = needed = restaurantContent->TotalObjectsToGetCustomer(1);
  shortTermProgressText->SetText(Format("{0}/{1}", done, needed));
}

void This::Pulse(float scale) {
  SceneObject* const text = shortTermProgressText->object();
  Sequence(this).Append(Tween::Scale(text, scale, 0.15f)).Append(Tween::Scale(text, 1, 0.15f));
}

void This::Fill(float share, float seconds) {
  Tween::KillAll(progressBarSlider);
  Tween::Number(progressBarSlider, progressBarSlider->value(), share, seconds,
                [this](float value) { progressBarSlider->SetValue(value); });
}

void This::FlyToCounter(const SceneObject* origin, int stars) {
  ShortTermProgressEffects->SetOrigin(origin);
  ShortTermProgressEffects->PlayParticles(StarCounter().object()->worldPosition(), stars, true);
}

}  // namespace Larderlux

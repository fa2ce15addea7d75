/*
 * Keeps the frame's buttons, shields, badge and star count in step with the player, and slides its
 * bars in and out. The controller refreshes at start, after a spin and on a level-up; notices
 * about news, coins and the restaurant update only the badge. The shield row and the star view
 * also read the player themselves, one when enabled, the other at start and on its own notices.
 */
#include "games/restaurant/hud/LDQFrontUIController.h"

#include "app/NotificationCenter.h"
#include "common/meters/TweenCoinsText.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "games/restaurant/model/LDQGameEcon.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/model/LDQRestaurantManager.h"
#include "games/restaurant/rivals/LDQNewsPopup.h"

#include <algorithm>

namespace Larderlux {

DESCRIBE(LDQFrontUIController, ALDQUIController) {
  REQUIRED(starAnimControl, ShieldsTopUI, StarCurrency, coins, settingButton, statViewAddButton,
           settingNitification, settingNitificationCountTxt);
  FIELDS(top, bottom, left, right);
  FUNCTIONS(UpdateRestaurantNotification);
  // These two notices have names of their own but lead to the same recount.
  Function("OnNewsStatusUpdated", &LDQFrontUIController::UpdateRestaurantNotification);
  Function("CoinsStatViewUpdate", &LDQFrontUIController::UpdateRestaurantNotification);
}
DESCRIBE(LDQShieldsTopUI, Component) {
  REQUIRED(shield_objects, shield_icons, shieldBrokenAnimation);
}
DESCRIBE(LDQStatViewStarCurrency, Component) {
  REQUIRED(text);
  Function("OnServerSync", &LDQStatViewStarCurrency::Refresh);
  Function(LDQStatViewStarCurrency::ON_BALANCE_UPDATE, &LDQStatViewStarCurrency::Refresh);
}

// ---- the frame ----

int RestaurantTodoCount() {
  const LDQRestaurantManager& restaurant = *LDQRestaurantManager::Instance();
  // Damage comes first: with 2 damaged objects and 5 affordable ones the answer is 2. A negative
  // count of affordable ones becomes 0.
  return restaurant.CurrentForestContainsDamagedTrees()
             ? restaurant.GetCurrentNumOfDamagedRestaurantItems()
             : std::max(restaurant.GetNumOfCanBuyRestaurantItems(), 0);
}

void LDQFrontUIController::OnCreated() {
  ALDQUIController::OnCreated();
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {"UpdateRestaurantNotification", "OnNewsStatusUpdated", "CoinsStatViewUpdate"});
}

void LDQFrontUIController::Refresh() {
  settingButton->SetActive(LDQManager::IsGameStartFtuxFinished());
  statViewAddButton->SetActive(LDQManager::IsGameStartFtuxFinished());
  ShieldsTopUI->UpdateShieldsIcon(LDQManager::player()->shields, false);
  UpdateRestaurantNotification();
}

void LDQFrontUIController::UpdateRestaurantNotification() {
  const int count = RestaurantTodoCount() + LDQNewsPopup::UnseenNewsCount();
  settingNitification->SetActive(count > 0);
  settingNitificationCountTxt->SetText(ToText(count));
}

// A bar with a fade group also fades: on a tall screen its way does not take it out of sight.
void LDQFrontUIController::Slide(bool in) const {
  constexpr float kSeconds = 0.5f;
  // Where the bars go when hidden, from their place at 0. One axis is enough, and a nonzero x
  // chooses it.
  const std::pair<SceneObject*, Vec2> bars[] = {
      {top, {0, 180}}, {bottom, {0, -400}}, {left, {-180, 0}}, {right, {180, 0}}};
  for (const auto& [bar, away] : bars) {
    if (!bar) continue;
    // A Show in the middle of a Hide takes over from where the bar is. The old tweens must go
    // before the new ones start, or both would pull at it.
    Tween::KillAll(bar);
    Tween move = away.x != 0 ? Tween::AnchoredX(bar, in ? 0 : away.x, kSeconds)
                             : Tween::AnchoredY(bar, in ? 0 : away.y, kSeconds);
    move.SetEase(in ? Ease::kOutBack : Ease::kInBack);
    auto* const fade = bar->Get<FadeGroup>();
    if (!fade) continue;
    // Input changes at once, not after the fade, so a bar on its way out no longer blocks touches.
    fade->SetBlocksInput(in);
    Tween::Alpha(bar, in ? 1 : 0, kSeconds).SetEase(in ? Ease::kOutQuart : Ease::kInQuart);
  }
}

// ---- shields ----

void LDQShieldsTopUI::OnEnabled() {
  UpdateShieldsIcon(LDQManager::player()->shields, false);
}

void LDQShieldsTopUI::UpdateShieldsIcon(int shieldCount, bool showBrokenAnima) {
  const int places = LDQGameEcon::Instance()->MaxShieldCount();
  for (int i = 0; i < std::ssize(shield_objects); ++i) {
    shield_objects[i]->SetActive(i < places);
    shield_objects[i]->SetScale(places > 3 ? 0.8f : 1);
    // With 4 places and 2 shields, four objects show at 0.8 and the first two icons are lit. Both
    // lists are read with one index, so shield_icons must be at least as long as shield_objects.
    shield_icons[i]->SetEnabled(i < shieldCount);
  }
  if (showBrokenAnima) shieldBrokenAnimation->Play();
}

SceneObject* LDQShieldsTopUI::GetShieldIcon(int index) const {
  return index >= 0 && index < std::ssize(shield_icons) ? shield_icons[index]->object() : nullptr;
}

// ---- stars ----

void LDQStatViewStarCurrency::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, {"OnServerSync", ON_BALANCE_UPDATE});
}

void LDQStatViewStarCurrency::UpdateStarAmount(bool animate) {
  const LDQPlayer& player = *LDQManager::player();
  // Stars collected in the present restaurant are left out: 25 stars with 7 collected there give
  // 18.
  const Decimal value = std::max(player.stars() - player.restaurantMapData.StarCollected, 0);
  if (!animate) return text->Set(value);
  text->CountUp(value, 0.5f);
  StartRoutine(DoTextAnimation());
}

Routine LDQStatViewStarCurrency::DoTextAnimation() {
  Tween::Scale(text->object(), 1.2f, 0.3f);
  // The text grows for 0.3 s, rests for 0.2 s and shrinks as the count of 0.5 s ends.
  co_await Seconds(0.5);
  Tween::Scale(text->object(), 1, 0.2f);
}

}  // namespace Larderlux

/*
 * Runs two windows that lead the player to the slot. The chest opens on a tap or by itself, then
 * goes through GoToSlot to the slot scene, where OnSceneLoaded waits a moment and OnSwiperFinished
 * collects it and starts the spin effects. The chest button's interactable state doubles as the
 * mark that the chest is still closed. The other window only loads the slot scene and closes.
 */
#include "games/restaurant/building/RestaurantPopups.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/SceneDictator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/restaurant/hud/LDQGamePlaySceneSwiper.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQRestaurantManager.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "games/restaurant/slot/LDQSpinInfoController.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

namespace Larderlux {

DESCRIBE(LDQForestChestButtonPopup, Component) {
  REQUIRED(chestButton, bg, glow, chest, battery);
}
DESCRIBE(LDQNoMoreRestaurantPopup, Component) {
  REQUIRED(playButton);
}

static int ChestSpins() {
  return LDQGameEconHelper::GetCurrentLevelChestData().spins;
}

void LDQForestChestButtonPopup::OnCreated() {
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &LDQForestChestButtonPopup::OnSceneLoaded);
}

void LDQForestChestButtonPopup::OnStart() {
  chestButton->clicked.Add(this, &LDQForestChestButtonPopup::OnChestClicked);
  battery->GetBelow<Label>(true)->SetText(Concat("+", ChestSpins()));
  for (SceneObject* const later : {glow.get(), battery.get(), bg.get()}) later->SetActive(false);
  Tween::Scale(chest, 1, 0.5f).From(0.f).SetEase(Ease::kOutBack);
  StartRoutine(DelayOpenChest());
}

Routine LDQForestChestButtonPopup::DelayOpenChest() {
  co_await Seconds(3);
  // A tap within the three seconds has locked the button, and the chest must not open twice.
  if (chestButton->interactable()) OnChestClicked();
}

void LDQForestChestButtonPopup::OnChestClicked() {
  chestButton->SetInteractable(false);
  PlaySound("RestaurantChest");
  for (SceneObject* const prize : {glow.get(), battery.get()}) {
    prize->SetScale(0);
    prize->SetActive(true);
  }
  bg->SetActive(true);
  // A quick tap may come while the chest is still growing, and that tween would fight the
  // shrinking one.
  Tween::KillAll(chest);
  Sequence(this)
      .Append(Tween::Scale(chest, 0, 0.2f))
      .Join(Tween::Alpha(bg, 0.5f, 0.2f).From(0.f))
      .Append(Tween::Scale(glow, 1, 0.2f))
      .Join(Tween::Scale(battery, 1, 0.2f))
      .Wait(0.6f)
      .Call(this, &LDQForestChestButtonPopup::GoToSlot);
}

// While the window waited for its turn, the player may have gone there already.
void LDQForestChestButtonPopup::GoToSlot() {
  if (!LDQRestaurantManager::Instance()->CanCollectForestChest())
    return KVQWindow::CloseWindow(object());
  // With the slot already there no scene load will follow, so the handler is called directly.
  if (LDQSlotUIManager::Instance()) return OnSceneLoaded(SceneType::Game);
  // Window managers go with their scene, so from here it stands alone.
  object()->SetParent(nullptr, false);
  object()->Survive();
  auto* const swiper = LDQGamePlaySceneSwiper::Instance();
  swiper->StartRoutine(swiper->MoveAndLoadScene());
}

void LDQForestChestButtonPopup::OnSceneLoaded(SceneType type) {
  // The window listens from its creation on, so a chest still closed must not pay when the player
  // reaches the slot by himself.
  if (type != SceneType::Game || chestButton->interactable()) return;
  After(1.2f, "pay", {this, &LDQForestChestButtonPopup::OnSwiperFinished});
}

void LDQForestChestButtonPopup::OnSwiperFinished() {
  LDQRestaurantManager::Instance()->CollectForestChest();
  const auto handOver = [this] {
    if (auto* const slot = LDQSlotUIManager::Instance()) {
      slot->spinInfoController->StartSpinGetEffects(ChestSpins(), true);
      constexpr float kFlight = 2;  // before a lesson dims it
      // The timer belongs to the slot, since this window closes right after.
      slot->After(kFlight, "lesson", {slot, &LDQSlotUIManager::TeachWhatIsNew});
    }
    KVQWindow::CloseWindow(object());
  };
  Sequence(this)
      .Append(Tween::Scale(battery, 0, 0.2f))
      .Join(Tween::Scale(glow, 0, 0.2f))
      .Join(Tween::Alpha(bg, 0, 0.2f))
      .Call(this, handOver);
}

void LDQNoMoreRestaurantPopup::OnStart() {
  playButton->clicked.Add(this, [this] {
    // Locked at once, so that a second tap does not load the scene again.
    playButton->SetInteractable(false);
    MetaGame().LoadScene(SceneType::Game, false);
    KVQWindow::CloseWindow(object());
  });
}

}  // namespace Larderlux

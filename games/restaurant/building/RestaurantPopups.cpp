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
#include "ui/windows/KVQWindow.h"

namespace Larderlux {

using Chest = LDQForestChestButtonPopup;

static const auto chestPopup = Describe<Chest, Component>("LDQForestChestButtonPopup")
                                   .Required("chestButton", &Chest::chestButton)
                                   .Required("bg", &Chest::bg)
                                   .Required("glow", &Chest::glow)
                                   .Required("chest", &Chest::chest)
                                   .Required("battery", &Chest::battery);
static const auto noMore = Describe<LDQNoMoreRestaurantPopup, Component>("LDQNoMoreRestaurantPopup")
                               .Required("playButton", &LDQNoMoreRestaurantPopup::playButton);

static int ChestSpins() {
  return LDQGameEconHelper::GetCurrentLevelChestData().spins;
}

void Chest::OnCreated() {
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &Chest::OnSceneLoaded);
}

void Chest::OnStart() {
  chestButton->clicked.Add(this, &Chest::OnChestClicked);
  battery->GetBelow<Label>(true)->SetText(Concat("+", ChestSpins()));
  for (SceneObject* const later : {glow.get(), battery.get(), bg.get()}) later->SetActive(false);
  Tween::Scale(chest, 1, 0.5f).From(0.f).SetEase(Ease::kOutBack);
  StartRoutine(DelayOpenChest());
}

Routine Chest::DelayOpenChest() {
  co_await Seconds(3);
  if (chestButton->interactable()) OnChestClicked();
}

void Chest::OnChestClicked() {
  chestButton->SetInteractable(false);
  PlaySound("RestaurantChest");
  for (SceneObject* const prize : {glow.get(), battery.get()}) {
    prize->SetScale(0);
    prize->SetActive(true);
  }
  bg->SetActive(true);
  Tween::KillAll(chest);
  Sequence(this)
      .Append(Tween::Scale(chest, 0, 0.2f))
      .Join(Tween::Alpha(bg, 0.5f, 0.2f).From(0.f))
      .Append(Tween::Scale(glow, 1, 0.2f))
      .Join(Tween::Scale(battery, 1, 0.2f))
      .Wait(0.6f)
      .Call(this, &Chest::GoToSlot);
}

// While the window waited for its turn, the player may have gone there already.
void Chest::GoToSlot() {
  if (!LDQRestaurantManager::Instance()->CanCollectForestChest())
    return KVQWindow::CloseWindow(object());
  if (LDQSlotUIManager::Instance()) return OnSceneLoaded(SceneType::Game);
  // Window managers go with their scene, so from here it stands alone.
  object()->SetParent(nullptr, false);
  object()->Survive();
  auto* const swiper = LDQGamePlaySceneSwiper::Instance();
  swiper->StartRoutine(swiper->MoveAndLoadScene());
}

void Chest::OnSceneLoaded(SceneType type) {
  if (type != SceneType::Game || chestButton->interactable()) return;
  After(1.2f, "pay", {this, &Chest::OnSwiperFinished});
}

void Chest::OnSwiperFinished() {
  LDQRestaurantManager::Instance()->CollectForestChest();
  const auto handOver = [this] {
    if (const auto* const slot = LDQSlotUIManager::Instance())
      slot->spinInfoController->StartSpinGetEffects(ChestSpins(), true);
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
    playButton->SetInteractable(false);
    MetaGame().LoadScene(SceneType::Game, false);
    KVQWindow::CloseWindow(object());
  });
}

}  // namespace Larderlux

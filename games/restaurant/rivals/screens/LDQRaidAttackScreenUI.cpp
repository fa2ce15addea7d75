#include "games/restaurant/rivals/screens/LDQRaidAttackScreenUI.h"

#include "app/scenes/GameScene.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "device/plugins/DeviceKeypressManager.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "features/raids/RaidAttackWindowManager.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/hud/SlotPanels.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/rivals/screens/LDQAttackScreenMain.h"
#include "games/restaurant/rivals/screens/LDQRaidAttackScreenTransition.h"
#include "games/restaurant/rivals/screens/LDQRaidScreenMain.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "games/restaurant/slot/SlotHooks.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"

namespace Larderlux {

DESCRIBE(LDQRaidAttackScreenUI, Component) {
  REQUIRED(moldkitsFolder, screenTransition);
  FUNCTIONS(ShowConnectionRequired);
}
static const GameScene raidAttackScreenUIScene(kRestaurantGame, kRaidAttackScene, [] {
  Resources::Make("games/restaurant/rivals/Scene", nullptr);
});

static const Answer raid(kRestaurantGame, SlotHooks::Get().showRaidScreen,
                         &LDQRaidAttackScreenUI::ShowRaidScreen);
static const Answer attack(kRestaurantGame, SlotHooks::Get().showAttackScreen,
                           &LDQRaidAttackScreenUI::ShowAttackScreen);
static const Answer present(kRestaurantGame, RestaurantHooks::Get().raidScreenPresent,
                            [] { return LDQRaidAttackScreenUI::Instance() != nullptr; });

static Action awakeCommand;  // waits for the host to start
static const ResetWith resetRaidAttackScreenUI([] { awakeCommand = {}; });

enum Track { kSlotTrack, kAttackTrack, kRaidTrack };

// ---- opening ----

bool LDQRaidAttackScreenUI::ShowRaidScreen() {
  return ShowScreen<LDQRaidScreenMain>(RaidAttackActionType::Raid);
}

bool LDQRaidAttackScreenUI::ShowAttackScreen() {
  return ShowScreen<LDQAttackScreenMain>(RaidAttackActionType::Attack);
}

bool LDQRaidAttackScreenUI::ShowScreen(std::string_view screen, RaidAttackActionType type) {
  awakeCommand = [screen = std::string(screen), type] {
    LDQRaidAttackScreenUI* const host = Instance();
    host->screenTransition->ExtendCurtains(
        type, {host, [host, screen, type] { host->OnCurtainsClosed(screen, type); }});
  };
  if (LDQRaidAttackScreenUI* const host = Instance()) {
    if (!host->screenStack.empty()) host->screenStack.back()->SetActive(false);
    std::exchange(awakeCommand, {})();
  } else if (Scenes::Load(kRaidAttackScene, LoadKind::kOverlay)->failed()) {
    return false;
  }
  FadeOutMusic();
  return true;
}

void LDQRaidAttackScreenUI::OnStart() {
  std::exchange(awakeCommand, {})();
  DeviceKeypressManager::AddBackAction({this, &LDQRaidAttackScreenUI::BackButtonPressed});
}

void LDQRaidAttackScreenUI::OnDisabled() {
  DeviceKeypressManager::RemoveBackAction({this, &LDQRaidAttackScreenUI::BackButtonPressed});
}

void LDQRaidAttackScreenUI::OnCurtainsClosed(const std::string& screen, RaidAttackActionType type) {
  if (type == RaidAttackActionType::Raid) {
    screenTransition->WithdrawCurtains(
        0.5f, true, {this, [this, screen] {
                       if (Push(screen))
                         After(0.5f, "music", {this, &LDQRaidAttackScreenUI::DelayPlayRaidBGM});
                     }});
  } else if (Push(screen)) {
    screenTransition->WithdrawCurtains(1.5f, true);
    After(1.5f, "music", {this, &LDQRaidAttackScreenUI::DelayPlayAttackBGM});
  }
}

// Without its screen the spin pays what it expected.
bool LDQRaidAttackScreenUI::Push(std::string_view screen) {
  SceneObject* const made = moldkitsFolder->CopyByType("LDQRaidAttackScreenUI", screen, true);
  if (made)
    screenStack.emplace_back(made);
  else
    Exit();
  return made != nullptr;
}

void LDQRaidAttackScreenUI::DelayPlayAttackBGM() {
  PlayMusic(MusicType::Menu, kAttackTrack);
}

void LDQRaidAttackScreenUI::DelayPlayRaidBGM() {
  PlayMusic(MusicType::Menu, kRaidTrack);
}

// ---- leaving ----

static void OfferInterstitial() {
  AdsManager& ads = *AdsManager::Instance();
  const auto* const screen = AdsUIController::Instance();
  if (ads.InterstitialEnabled() && !ads.rewardVideoCapReached() && screen &&
      screen->ShowInterstitial(InterstitialContext::OnLevelComplete))
    LDQManager::Instance()->SetIsAutoSpin(false);
}

void LDQRaidAttackScreenUI::BackButtonPressed() {
  if (screenStack.empty()) {
    OfferInterstitial();
    return Exit();
  }
  const Action leave(this, [this] {
    if (screenStack.empty()) Exit();
  });
  screenTransition->ExtendCurtains(
      RaidAttackActionType::None,
      {this, [this, leave] { screenTransition->WithdrawCurtains(0, false, leave); }},
      {this, &LDQRaidAttackScreenUI::Pop});
}

void LDQRaidAttackScreenUI::Pop() {
  if (!screenStack.empty()) {
    screenStack.back()->Destroy();
    screenStack.pop_back();
  }
  if (!screenStack.empty()) screenStack.back()->SetActive(true);
  OfferInterstitial();
}

void LDQRaidAttackScreenUI::Exit() {
  Scenes::Unload(kRaidAttackScene);
  if (auto* const slot = LDQSlotUIManager::Instance()) {
    slot->headChefController->ShowProfileHead(true);
    slot->FinishSpinConclusion();
  }
  PlayMusic(MusicType::Menu, kSlotTrack);
}

void LDQRaidAttackScreenUI::ShowConnectionRequired() {
  if (auto* const message =
          RaidAttackWindowManager::Instance()->ShowPanelryMonolith<WGMessagePopup>())
    message->SetupInternetRequired();
}

}  // namespace Larderlux

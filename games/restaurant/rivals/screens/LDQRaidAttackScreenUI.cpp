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
#include "ui/audio/WGAudioController.h"
#include "ui/popups/WGMessagePopup.h"

namespace Larderlux {

using This = LDQRaidAttackScreenUI;
static const auto described =
    Describe<This, Component>("LDQRaidAttackScreenUI")
        .Required("moldkitsFolder", &This::moldkitsFolder)
        .Required("screenTransition", &This::screenTransition)
        .Function("ShowConnectionRequired", &This::ShowConnectionRequired);
static const GameScene scene(kRestaurantGame, kRaidAttackScene,
                             [] { Resources::Make("games/restaurant/rivals/Scene", nullptr); });

static const Answer raid(kRestaurantGame, SlotHooks::Get().showRaidScreen, &This::ShowRaidScreen);
static const Answer attack(kRestaurantGame, SlotHooks::Get().showAttackScreen,
                           &This::ShowAttackScreen);
static const Answer present(kRestaurantGame, RestaurantHooks::Get().raidScreenPresent,
                            [] { return This::Instance() != nullptr; });

static Action awakeCommand;  // waits for the host to start
static const ResetWith reset([] { awakeCommand = {}; });

enum Track { kSlotTrack, kAttackTrack, kRaidTrack };

static void PlayMenuMusic(Track track) {
  if (auto* const audio = WGAudioController::Instance()) audio->music->Play(MusicType::Menu, track);
}

// ---- opening ----

bool This::ShowRaidScreen() {
  return ShowScreen<LDQRaidScreenMain>(RaidAttackActionType::Raid);
}

bool This::ShowAttackScreen() {
  return ShowScreen<LDQAttackScreenMain>(RaidAttackActionType::Attack);
}

bool This::ShowScreen(std::string_view screen, RaidAttackActionType type) {
  awakeCommand = [screen = std::string(screen), type] {
    This* const host = Instance();
    host->screenTransition->ExtendCurtains(
        type, {host, [host, screen, type] { host->OnCurtainsClosed(screen, type); }});
  };
  if (This* const host = Instance()) {
    if (!host->screenStack.empty()) host->screenStack.back()->SetActive(false);
    std::exchange(awakeCommand, {})();
  } else if (Scenes::Load(kRaidAttackScene, LoadKind::kOverlay)->failed()) {
    return false;
  }
  if (auto* const audio = WGAudioController::Instance()) audio->music->FadeOutMusic();
  return true;
}

void This::OnStart() {
  std::exchange(awakeCommand, {})();
  DeviceKeypressManager::AddBackAction({this, &This::BackButtonPressed});
}

void This::OnDisabled() {
  DeviceKeypressManager::RemoveBackAction({this, &This::BackButtonPressed});
}

void This::OnCurtainsClosed(const std::string& screen, RaidAttackActionType type) {
  if (type == RaidAttackActionType::Raid) {
    screenTransition->WithdrawCurtains(0.5f, true,
                                       {this, [this, screen] {
                                          if (Push(screen))
                                            After(0.5f, "music", {this, &This::DelayPlayRaidBGM});
                                        }});
  } else if (Push(screen)) {
    screenTransition->WithdrawCurtains(1.5f, true);
    After(1.5f, "music", {this, &This::DelayPlayAttackBGM});
  }
}

// Without its screen the spin pays what it expected.
bool This::Push(std::string_view screen) {
  SceneObject* const made = moldkitsFolder->CopyByType("LDQRaidAttackScreenUI", screen, true);
  if (made)
    screenStack.emplace_back(made);
  else
    Exit();
  return made != nullptr;
}

void This::DelayPlayAttackBGM() {
  PlayMenuMusic(kAttackTrack);
}

void This::DelayPlayRaidBGM() {
  PlayMenuMusic(kRaidTrack);
}

// ---- leaving ----

static void OfferInterstitial() {
  AdsManager& ads = *AdsManager::Instance();
  const auto* const screen = AdsUIController::Instance();
  if (ads.InterstitialEnabled() && !ads.rewardVideoCapReached() && screen &&
      screen->ShowInterstitial(InterstitialContext::OnLevelComplete))
    LDQManager::Instance()->SetIsAutoSpin(false);
}

void This::BackButtonPressed() {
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
      {this, &This::Pop});
}

void This::Pop() {
  if (!screenStack.empty()) {
    screenStack.back()->Destroy();
    screenStack.pop_back();
  }
  if (!screenStack.empty()) screenStack.back()->SetActive(true);
  OfferInterstitial();
}

void This::Exit() {
  Scenes::Unload(kRaidAttackScene);
  if (auto* const slot = LDQSlotUIManager::Instance()) {
    slot->headChefController->ShowProfileHead(true);
    slot->FinishSpinConclusion();
  }
  PlayMenuMusic(kSlotTrack);
}

void This::ShowConnectionRequired() {
  if (auto* const message =
          Groveline::RaidAttackWindowManager::Instance()->ShowPanelryMonolith<WGMessagePopup>())
    message->SetupInternetRequired();
}

}  // namespace Larderlux

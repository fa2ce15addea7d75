/*
 * Answers the slot's requests for a raid or an attack and leads the player there and back through
 * the curtain. Announce fades the music and extends the curtain with the symbol; then a raid
 * withdraws it first and makes its screen afterwards, while an attack makes its screen first.
 * Later changes go through a black curtain without a symbol. Exit hands control back to the slot,
 * which finishes the spin.
 */
#include "games/restaurant/rivals/screens/LDQRaidAttackScreenUI.h"

#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/hud/SlotPanels.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/rivals/screens/LDQAttackScreenMain.h"
#include "games/restaurant/rivals/screens/LDQRaidAttackScreenTransition.h"
#include "games/restaurant/rivals/screens/LDQRaidScreenMain.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "games/restaurant/slot/SlotHooks.h"
#include "ui/audio/Play.h"

namespace Larderlux {

DESCRIBE(LDQRaidAttackScreenUI, RaidAttackHost) {
  REQUIRED(screenTransition);
}

// These static objects tie the slot's hooks to this class for the restaurant game. The third
// answers whether the host exists at the moment of asking.
static const Answer raid(kRestaurantGame, SlotHooks::Get().showRaidScreen,
                         &LDQRaidAttackScreenUI::ShowRaidScreen);
static const Answer attack(kRestaurantGame, SlotHooks::Get().showAttackScreen,
                           &LDQRaidAttackScreenUI::ShowAttackScreen);
static const Answer present(kRestaurantGame, RestaurantHooks::Get().raidScreenPresent,
                            [] { return LDQRaidAttackScreenUI::Instance() != nullptr; });

// ---- opening ----

bool LDQRaidAttackScreenUI::ShowRaidScreen() {
  return ShowScreen<LDQRaidScreenMain>(RaidAttackActionType::Raid);
}

bool LDQRaidAttackScreenUI::ShowAttackScreen() {
  return ShowScreen<LDQAttackScreenMain>(RaidAttackActionType::Attack);
}

void LDQRaidAttackScreenUI::Announce(RaidAttackActionType type, MakeScreen make) {
  FadeOutMusic();
  const Action open(this, [this, type, make] {
    type == RaidAttackActionType::Raid ? OpenRaid(make) : OpenAttack(make);
  });
  screenTransition->ExtendCurtains(type, open);
}

// Without its screen the spin pays what it expected.
void LDQRaidAttackScreenUI::OpenRaid(MakeScreen make) {
  const Action show(this, [this, make] {
    if (!make(Overlay())) return Exit();
    // The screen is made once the curtain is gone, 1.5 s after the withdrawal began, and the music
    // follows half a second later.
    After(0.5f, "music", {this, &LDQRaidAttackScreenUI::DelayPlayRaidBGM});
  });
  screenTransition->WithdrawCurtains(0.5f, true, show);
}

void LDQRaidAttackScreenUI::OpenAttack(MakeScreen make) {
  if (!make(Overlay())) return Exit();
  // The restaurant already stands behind the thinning dusk. The dusk starts to lift after 1.5 s,
  // which is when the music sets in.
  screenTransition->WithdrawCurtains(1.5f, true);
  After(1.5f, "music", {this, &LDQRaidAttackScreenUI::DelayPlayAttackBGM});
}

void LDQRaidAttackScreenUI::DelayPlayAttackBGM() {
  PlayMusic(MusicType::Menu, 1);
}

void LDQRaidAttackScreenUI::DelayPlayRaidBGM() {
  PlayMusic(MusicType::Menu, 2);
}

// ---- leaving ----

void LDQRaidAttackScreenUI::Change(Action unseen, Action then) {
  // The unseen part runs at full black. The curtain then clears, and a withdrawal without delay
  // takes the dark image away before the last action runs, so that action finds AreCurtainsMoving
  // false.
  const Action end(this, [this, then] { screenTransition->WithdrawCurtains(0, false, then); });
  screenTransition->ExtendCurtains(RaidAttackActionType::None, end, unseen);
}

bool LDQRaidAttackScreenUI::AreCurtainsMoving() const {
  return screenTransition->IsShowing();
}

void LDQRaidAttackScreenUI::DropScreen() {
  RaidAttackHost::DropScreen();
  AdsManager& ads = *AdsManager::Instance();
  // The order of the tests matters, since the last one is the call that shows the ad. Automatic
  // spinning stops just when that call answers true.
  if (ads.InterstitialEnabled() && !ads.rewardVideoCapReached() &&
      AdsUIController::ShowBetweenLevels())
    LDQManager::Instance()->SetIsAutoSpin(false);
}

void LDQRaidAttackScreenUI::Exit() {
  RaidAttackHost::Exit();
  if (auto* const slot = LDQSlotUIManager::Instance()) {
    // The curtain hid the chef's head for the rival's portrait. The raid screen brings it back at
    // its reveal, but a raid whose screen could not be made never gets that far.
    slot->headChefController->ShowProfileHead(true);
    slot->FinishSpinConclusion();
  }
}

}  // namespace Larderlux

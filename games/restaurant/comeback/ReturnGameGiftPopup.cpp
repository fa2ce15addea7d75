/*
 * Shows what the player is owed for an absence and pays it on the first click that comes with a
 * connection. Setup stores the reward and fills one row each for coins and spins, and the click
 * later pays from that stored copy, so Setup has to come first. After paying, the manager is told
 * and the state is saved, and the popup closes when its animation ends.
 */
#include "games/restaurant/comeback/ReturnGameGiftPopup.h"

#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/data/Log.h"
#include "engine/ui/graphics/Label.h"
#include "games/restaurant/comeback/ReturnGameGiftManager.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQManager.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(ReturnGameGiftPopup, Component) {
  REQUIRED(collectButton);
}

void ReturnGameGiftPopup::OnCreated() {
  collectButton->OnConnectionClick.Set(this, &ReturnGameGiftPopup::OnConnectionClick);
}

void ReturnGameGiftPopup::Close() {
  KVQWindow::CloseWindow(object());
}

namespace Larderlux {

DESCRIBE(LDQReturnGameGiftPopup, ReturnGameGiftPopup) {
  REQUIRED(coinReward, coinAmountTxt, coinsAnim, spinReward, spinAmountTxt, spinsAnim, offlineNote);
}

// A row whose amount is zero is hidden and its counter stays off by default; the text is set
// either way.
static void ShowRow(const Decimal& amount, SceneObject& row, Label& text,
                    StatViewInstantiatior& counter) {
  row.SetActive(amount > 0);
  counter.SetEnabledByDefault(amount > 0);
  text.SetText("+" + LDQGameEconHelper::GetAbbreviatedFormat(amount));
}

void LDQReturnGameGiftPopup::Setup(const std::optional<ReturnGameGiftReward>& reward) {
  if (!reward) return Log::Error("LDQReturnGameGiftPopup.Setup(): reward is null.");
  currentReward = *reward;
  ShowRow(reward->coins, *coinReward, *coinAmountTxt, *coinsAnim);
  ShowRow(reward->spins, *spinReward, *spinAmountTxt, *spinsAnim);
}

void LDQReturnGameGiftPopup::OnConnectionClick(bool connected) {
  // Only a connected click sets the flag, so a failed attempt shows the note and may be repeated.
  if (collected_) return;
  offlineNote->SetActive(!connected);
  if (!connected) return;
  collected_ = true;
  collectButton->SetInteractable(false);

  const auto& [tier, coins, spins] = currentReward;
  const std::string source = Format("Return Game Gift Reward {0}", tier);
  {
    // Read before OnGiftCollected runs below. The day of leaving names the payment, and the braces
    // keep that name in force for both gifts.
    const DateTime left = Prefs::GetTime(ReturnGameGiftManager::LASTPLAYEDTIMEKEY);
    const Ledger::Once absence(Concat("return ", left.Format("yyyy-MM-dd")));
    if (spins > 0) Rewards::Give("spins", spins, {source});
    if (coins > 0) Rewards::Give("credits", coins, {source});
  }
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnSpinAmountUpdate");
  LDQManager::Instance()->RecalcSession();
  ReturnGameGiftManager::Instance()->OnGiftCollected(coins);
  LDQManager::player()->SaveState();

  const Action close(this, &LDQReturnGameGiftPopup::Close);
  // Only one animation may close the popup: with both gifts it is the coins, with spins alone the
  // spins.
  if (spins > 0) spinsAnim->PlayGain(spins, coins > 0 ? Action() : close, spinReward);
  if (coins > 0) coinsAnim->PlayGain(coins, close, coinReward);
  if (coins <= 0 && spins <= 0) Close();
}

}  // namespace Larderlux

/*
 * Shows one row per listed game with the coins that can be collected now, and pays them on a tap.
 * Enabling subscribes to the manager's refresh event, adds missing rows and draws everything.
 * UpdateUI does the rows and texts and goes through UpdateLogic, which can also run alone to renew
 * the reward, the buttons and the countdown. Disabling unsubscribes and tells the manager that the
 * popup has closed.
 */
#include "features/moregames/WGMoreGamesPopup.h"

#include "app/Rewards.h"
#include "app/player/Ledger.h"
#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "common/ClockText.h"
#include "common/Extensions.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "device/apps/InstalledAppsPlugin.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "features/moregames/WGMoreGamesItem.h"
#include "features/moregames/WGMoreGamesManager.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGMoreGamesPopup, FrameSkipper) {
  REQUIRED(text_description, text_current_bonus, text_countdown_timer, collectButton, button_close,
           object_bonus_reward_box, object_collect_text, scrollRect, more_games_items_parent,
           moldkit_more_games_item);
  FIELDS(coinsAnim);
}

static std::vector<GameApp> Games() {
  return InstalledAppsPlugin::PackagesToCheck();
}
void WGMoreGamesPopup::OnStart() {
  button_close->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
  collectButton->clicked.Add(this, &WGMoreGamesPopup::onClick_CollectButton);
}

void WGMoreGamesPopup::OnEnabled() {
  WGMoreGamesManager::RefreshUI().AddOnce(this, &WGMoreGamesPopup::UpdateUI);
  InstantiateMoreGamesItems();
  ScrollToTop(scrollRect);
  UpdateUI();
}

void WGMoreGamesPopup::InstantiateMoreGamesItems() {
  // Starts at the number of rows already there, so enabling again adds just what is missing: with
  // 3 rows and 5 games it makes rows 3 and 4.
  for (size_t i = moreGamesItems.size(); i < Games().size(); ++i)
    moreGamesItems.push_back(SceneObject::Copy(moldkit_more_games_item, more_games_items_parent)
                                 ->Get<WGMoreGamesItem>());
}

void WGMoreGamesPopup::UpdateUI() {
  UpdateLogic();
  text_current_bonus->SetText(AmountText(curr_reward));
  text_description->SetText(Format(
      Localization::Localize("more_games_text", "Earn {0} coins every day for each game installed"),
      AmountText(WGMoreGamesManager::AmountPerInstall())));
  const std::vector<GameApp> games = Games();
  // Rows are not removed when the list shrinks. With 5 rows and 3 games, rows 3 and 4 get false
  // and an empty GameApp, and games is not read past its end.
  for (size_t i = 0; i < moreGamesItems.size(); ++i)
    moreGamesItems[i]->SetParams(i < games.size(), i < games.size() ? games[i] : GameApp());
}

// Who can collect something does so before leaving.
void WGMoreGamesPopup::UpdateLogic() {
  curr_reward = WGMoreGamesManager::GetTotalBonus();
  const bool can = WGMoreGamesManager::CanCollect();
  // Three cases follow. Something to collect: the collect button and no close button. Day open but
  // reward 0: close button alone. Day used up: a disabled collect button with the countdown, and
  // the close button.
  object_bonus_reward_box->SetActive(curr_reward > 0);
  // With none installed, a tap would use up the day for nothing.
  collectButton->object()->SetActive(curr_reward > 0 || !can);
  collectButton->SetInteractable(can);
  object_collect_text->SetActive(can);
  text_countdown_timer->object()->SetActive(!can);
  if (!can)
    text_countdown_timer->SetText(FormatTimeRemaining(
        WGMoreGamesManager::NextMoreGamesCollectTime() - DateTimeCheat::UtcNow()));
  button_close->object()->SetActive(!(can && curr_reward > 0));
}

std::string WGMoreGamesPopup::FormatTimeRemaining(TimeSpan time) {
  return ClockText::Hours(time);
}

void WGMoreGamesPopup::onClick_CollectButton() {
  collectButton->SetInteractable(false);
  // Named after today and held to the end of the method, so it spans both the payment and the note
  // that the day is used.
  const Ledger::Once today(Ledger::OfToday("more games"));
  Rewards::Give("credits", curr_reward, {"MoreGamesBonus"});
  WGMoreGamesManager::HandlePopupCollected();
  if (coinsAnim && curr_reward > 0)
    coinsAnim->PlayGain(curr_reward, {}, object_bonus_reward_box->Find("Coin"));
  // Comes last because it overwrites curr_reward, which the payment and the animation above still
  // need.
  UpdateLogic();
}

void WGMoreGamesPopup::OnDisabled() {
  WGMoreGamesManager::RefreshUI().Remove(this);
  WGMoreGamesManager::HandlePopupClosed();
}

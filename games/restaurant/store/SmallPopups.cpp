/*
 * Gives the restaurant game its own store card, settings window and rating window in place of the
 * shared ones, and wires the buttons of its smaller windows. The substitutions and the short coin
 * format are static objects, so they are set up without a call from here. The raid switch keeps
 * its state in one preference, which OnToggleChange writes and Allowed reads. Collecting in the
 * rating window pays first and animates afterwards, and the window closes only when the animation
 * has ended.
 */
#include "games/restaurant/store/SmallPopups.h"

#include "app/InPlaceOf.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/player/Prefs.h"
#include "common/AmountText.h"
#include "common/resources/MoldkitLoader.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "economy/counters/SpinCounter.h"
#include "economy/store/StoreHooks.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQManager.h"

namespace Larderlux {

DESCRIBE(LDQStoreItem, WGStoreItem) {}
DESCRIBE(WelcomeBonusPopup, Component) {
  REQUIRED(buttonCollect);
}
DESCRIBE(LDQOkayPopup, Popup) {
  REQUIRED(okayButton);
}
DESCRIBE(LDQBuildErrorPopup, LDQOkayPopup) {}
DESCRIBE(LDQStarsInfoPopup, LDQOkayPopup) {}
DESCRIBE(LDQSettingItemToggle, Component) {
  REQUIRED(iconImage);
}
DESCRIBE(LDQToggleRaidNotifications, WGMyToggle) {}

static const InPlaceOf<WGStoreItem, LDQStoreItem> coinPack(kRestaurantGame);
static const InPlaceOf<WGSettingsMiniPopup, LDQSettingsMiniPopup> settings(kRestaurantGame);
static const InPlaceOf<WGReviewPopup, LDQReviewPopup> review(kRestaurantGame);

// ---- the store ----

std::string LDQStoreItem::ShortAmount(const Decimal& coins) {
  const auto in = [&](int unit, const char* suffix) {
    // 12,345 coins become 12.345 thousands, round to 12.3 and read "12.3K"; 12,000 come out whole
    // and read "12K".
    const Decimal amount = (coins / unit).Round(1, Rounding::HalfAwayFromZero);
    return AmountText(amount, amount.IsWhole() ? "#,##0" : "#,##0.0") + suffix;
  };
  if (coins >= 1'000'000'000) return in(1'000'000'000, "B");
  // The unit is chosen before rounding. There is none below thousands, so 500 coins read "0.5K".
  return coins >= 1'000'000 ? in(1'000'000, "M") : in(1'000, "K");
}

static const Answer shortCoins(kRestaurantGame, StoreHooks::Get().shortCoins,
                               &LDQStoreItem::ShortAmount);

void LDQStoreItem::UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                            IStoreUI* storeUI) {
  Take(pack, storeUI);
  ShowCoins(pack.Credits());
  // The amount is looked up anew at each update, as it depends on the player's level. It belongs
  // to the price 1.99 passed below, so the two must change together.
  const Decimal smallest = LDQGameEconHelper::Get199CoinPackAmount(LDQManager::player()->level());
  ShowBonus(BonusOver(pack.Credits(), smallest, 1.99f));
  ShowLoyaltyPoints();
  ShowPicture(packIndex, totalPackItems);
  ShowMarks();
  ShowStandingOut();
}

// ---- windows with one button ----

void WelcomeBonusPopup::OnCreated() {
  buttonCollect->clicked.Add(this, &WelcomeBonusPopup::OnCollect);
}

void WelcomeBonusPopup::OnCollect() {
  LDQManager::Instance()->AwardWelcomeBonus();
  KVQWindow::CloseWindow(object());
}

void LDQOkayPopup::OnStart() {
  okayButton->clicked.Add(this, &LDQOkayPopup::OnButtonClicked);
}

// ---- the settings ----

void LDQSettingsMiniPopup::LoadToggleButtons() {
  // The copies are made in this order under one parent. A name that yields no moldkit is passed
  // over, and the others are still made.
  for (const char* toggle :
       {"button_toggle_sound", "button_toggle_music", "button_toggle_general_notifications",
        "button_toggle_RaidAttack_notifications"})
    if (const SceneObject* const moldkit = MoldkitLoader::LoadMoldkit("Settings", toggle))
      SceneObject::Copy(moldkit, transform_button_toggles_parent);
}

// A toggle is on while its feature is off.
void LDQSettingItemToggle::OnCreated() {
  Get<Toggle>()->changed.Add(this, [this](bool on) {
    iconImage->SetTint(on ? Color{0.5f, 0.5f, 0.5f, 1} : Color{1, 1, 1, 1});
  });
}

static constexpr std::string_view kRaidNotifications = "ldq_raid_attack_notifications";

bool LDQToggleRaidNotifications::Allowed() {
  // The default of 1 means that a player who has never touched the switch is notified.
  return Prefs::GetInt(kRaidNotifications, 1) != 0;
}

void LDQToggleRaidNotifications::OnToggleChange(bool state) {
  Prefs::SetInt(kRaidNotifications, state ? 0 : 1);
  // Switching off also withdraws the notification of this type; switching on only stores the
  // preference.
  if (state) LocalNotificationsPlugin::KillNotification(NotificationType::LDQ_OFFENSIVE_ACTIONS);
  // Runs after the preference is stored, so FeatureIsOn already gives the new answer if the base
  // asks.
  WGMyToggle::OnToggleChange(state);
}

// ---- the rating ----

void LDQReviewPopup::OnClick_Collect() {
  // The window stays open while the spins fly, and a second tap in that time would pay again.
  collectButton->SetInteractable(false);
  LDQManager& game = *LDQManager::Instance();
  // The animation plays the real difference: 40 spins before and 65 after play 25.
  const int before = game.Spins();
  Rewards::Give("spins", rateReward.Truncate(), {"Rate Bonus"});
  const auto landed = [this] {
    NotificationCenter::DefaultCenter()->PostNotification(this, "OnSpinAmountUpdate");
    Close();
  };
  object()->GetBelow<SpinsCollectAnimationInstantiator>()->PlayGain(game.Spins() - before,
                                                                    {this, landed});
}

}  // namespace Larderlux

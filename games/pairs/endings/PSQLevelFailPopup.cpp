/*
 * Offers the ways on from a failed level and carries out the one chosen. OnStart fills the window
 * from the gameplay controller and shows a single paid offer, against bombs or for more time. The
 * ways out pass CloseOnce first, so a second tap does nothing. The store and the free coins lead
 * back here through BackToFailPopup. Giving up ends in GiveUp, either directly, after the back
 * key's question, or after PSQCollectionLossPopup has reset the collection.
 */
#include "games/pairs/endings/PSQLevelFailPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/popups/WGFreeHintPopup.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "games/pairs/collections/PSQCollectionUI.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/data/PSQDataController.h"
#include "games/pairs/endings/PSQLevelCompleteFailPopup.h"
#include "games/pairs/play/PSQGameplayController.h"
#include "games/pairs/play/PSQUIController.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "ui/audio/Play.h"
#include "ui/menus/WGConnectionlessPopupButton.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/CloseOnce.h"
#include "ui/windows/KVQWindow.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQLevelFailPopup, Component) {
  REQUIRED(title, text, starText, timerText, extraTimeButton, noBombsButton, freeCoinsButton,
           extraTimeCoinCostText, noBombsCoinCostText, bombIcon, timeIcon, cstats);
  FUNCTIONS(OnCloseButton);
}

static PSQGameplayController& Game() {
  return *PSQGameplayController::Instance();
}

// Bound to the gameplay controller and not to the popup, which has already been closed when the
// store or the coin window ends.
static Action BackToFailPopup() {
  return {&Game(), [] { PSQGameplayController::ShowFailPopup(); }};
}

static void GiveUp() {
  // The points are read before LevelFailed is called, and the level is failed even if the popup
  // could not be shown.
  if (auto* const popup = MetaGame().ShowPanelryMonolith<PSQLevelCompleteFailPopup>())
    popup->SetupStars(Game().CurrentPoints());
  Game().LevelFailed();
}

void PSQLevelFailPopup::OnCreated() {
  extraTimeButton->clicked.Add(this, [this] {
    // Closing comes first and guards the call, so a double tap asks for one save only.
    if (CloseOnce(this)) Game().ExtraTimeSave();
  });
  noBombsButton->clicked.Add(this, [this] {
    if (CloseOnce(this)) Game().NoBombsSave();
  });
  freeCoinsButton->clicked.Add(this, &PSQLevelFailPopup::OnFreeCoins);
}

void PSQLevelFailPopup::OnStart() {
  if (!PSQGameplayController::Instance()) return;  // shown alone, as a template
  // The level may no longer count as failed by the time the window starts; then there is nothing
  // to offer.
  if (!Game().HasFailed()) {
    CloseOnce(this);
    return;
  }
  TakeOverStoreButton();
  starText->SetText(ToText(Game().CurrentPoints()));
  timerText->SetText(PSQUIController::TimeFormat(Game().CurrentLevel.timeRemaining));
  const auto* const ads = AdsUIController::Instance();
  freeCoinsButton->object()->SetActive(ads && ads->VideoAdsAllowed());
  // Prices can change while the window is open, so the costs are drawn now and again at each
  // change.
  Prices::changed.Add(this, &PSQLevelFailPopup::ShowCosts);
  ShowCosts();
  // Any failed state other than an exploded bomb gets the offer of time.
  ShowOffer(Game().CurrentState() == PSQGameplayController::State::BombExploded);
}

void PSQLevelFailPopup::ShowOffer(bool bomb) {
  bombIcon->SetActive(bomb);
  noBombsButton->object()->SetActive(bomb);
  timeIcon->SetActive(!bomb);
  extraTimeButton->object()->SetActive(!bomb);
  if (bomb) {
    title->SetText(ToUpper(Localization::Localize("bomb_exploded", "Bomb Exploded!")));
    text->SetText(Localization::Localize("bombs_level_fail", "Continue without bombs?"));
    return;
  }
  title->SetText(ToUpper(Localization::Localize("time_is_up", "Time is up!")));
  // Half the level's time in whole seconds: a level of 75 seconds offers 37.
  text->SetText(
      Format(Localization::Localize("timeout_level_fail", "Get an extra {0} seconds and continue."),
             Game().CurrentLevel.LevelDefinition.ExtraTime()));
  // The bomb case has returned above, so this sound goes with the time alone.
  PlaySound("PairsTimeUp");
}

void PSQLevelFailPopup::ShowCosts() {
  noBombsCoinCostText->SetText(ToText(PairsEcon().BombSaveCost));
  extraTimeCoinCostText->SetText(ToText(PairsEcon().ExtraTimeCost));
}

// ---- more coins ----

void PSQLevelFailPopup::TakeOverStoreButton() {
  // The store button's own click component is removed and its handler set to OnStore, so that this
  // popup closes before the store opens and comes back after it. A counter of another type, or one
  // without a store button, is left as it is.
  const auto* const counter = dynamic_cast<CurrencyStatView*>(cstats->StatView());
  if (!counter || !counter->storeButton) return;
  if (auto* const own = counter->storeButton->Get<WGConnectionlessPopupButton>())
    SceneObject::Destroy(own);
  counter->storeButton->clicked.Set(this, &PSQLevelFailPopup::OnStore);
  counter->storeButton->object()->SetActive(true);
}

void PSQLevelFailPopup::OnStore() {
  if (!CloseOnce(this)) return;
  WGStoreProxy::Open(TrackerPurchasePoints::PSQ_Level_Fail, {.onClose = BackToFailPopup()});
}

void PSQLevelFailPopup::OnFreeCoins() {
  if (!CloseOnce(this)) return;
  auto* const popup = MetaGame().ShowPanelryMonolith<WGFreeHintPopup>();
  if (!popup) return;
  popup->Get<KVQWindow>()->Action_OnClose = BackToFailPopup();
  popup->InitWithTag(HeyZapAdTag::rewarded_level_complete, "psq_level_failed_rewarded",
                     CurrencyRewardType::Coins);
}

// ---- giving up ----

void PSQLevelFailPopup::OnEnabled() {
  // Paired with OnDisabled, so that a window that is not showing does not go on answering keys.
  Input::TakeKeys(this, {this, &PSQLevelFailPopup::OnKey});
}
void PSQLevelFailPopup::OnDisabled() {
  Input::LeaveKeys(this);
}

static bool CostsPictures() {
  return Collections().ShowLossProgress(Game().CurrentLevel.imageSetIndex);
}

// Pressed by habit, the back key must not cost the level.
bool PSQLevelFailPopup::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  if (CostsPictures()) return OnCloseButton(), true;  // which asks
  // A press while the window is already closing is swallowed, not passed on as unhandled.
  if (!CloseOnce(this)) return true;
  auto* const question = MetaGame().ShowPanelryMonolith<WGMessagePopup>();
  if (!question) return true;
  const auto back = [] { return PSQGameplayController::ShowFailPopup(), true; };
  // Labels and answers are matched by order: the first goes back to the fail popup, the second
  // gives up.
  question->SetupMessage(
      Localization::Localize("psq_are_you_sure_upper", "ARE YOU SURE?"),
      Localization::Localize("psq_level_loss", "If you give up, this level is lost."), {true, true},
      {Localization::Localize("psq_go_back_upper", "GO BACK"),
       Localization::Localize("psq_give_up_upper", "GIVE UP")},
      false, {back, [] { return GiveUp(), true; }});
  return true;
}

// Unlike the back key, the close button gives up without a question when no pictures are at stake.
void PSQLevelFailPopup::OnCloseButton() {
  if (!CloseOnce(this)) return;
  if (CostsPictures())
    MetaGame().ShowPanelryMonolith<PSQCollectionLossPopup>();
  else
    GiveUp();
}

DESCRIBE(PSQCollectionLossPopup, Component) {
  REQUIRED(goBackButton, confirmButton, collectionUI, currentProgress);
}

void PSQCollectionLossPopup::OnCreated() {
  goBackButton->clicked.Add(this, &PSQCollectionLossPopup::OnGoBack);
  confirmButton->clicked.Add(this, &PSQCollectionLossPopup::OnConfirm);
}

void PSQCollectionLossPopup::OnEnabled() {
  if (!PSQGameplayController::Instance()) return;
  // Kept for OnConfirm, so that the collection reset there is the one the player was shown.
  collectionIndex = Game().CurrentLevel.imageSetIndex;
  collectionUI->LoadCollection(collectionIndex);
  currentProgress->SetText(Collections().GetCollection(collectionIndex)->ProgressText());
}

void PSQCollectionLossPopup::OnGoBack() {
  if (CloseOnce(this)) PSQGameplayController::ShowFailPopup();
}

void PSQCollectionLossPopup::OnConfirm() {
  if (!CloseOnce(this)) return;
  // The loss happens only on this confirmation; going back leaves the collection's progress alone.
  Collections().ResetProgress(collectionIndex);
  GiveUp();
}

}  // namespace KVQ::Pairsnap

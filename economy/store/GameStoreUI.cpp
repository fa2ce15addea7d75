/*
 * Runs the open store screen, from its entrance to the display of what was bought. OnStart
 * subscribes to subscription purchases, prepares the counters and fills the list.
 * PurchaseItemModel locks the back button and hands the pack to WGStoreController;
 * DisplayPurchaseFail unlocks it at once, DisplayPurchaseSuccess only after the last counter has
 * reported. Whether something was bought collects in didPurchase, which Close passes on to
 * GameStoreManager.
 */
#include "economy/store/GameStoreUI.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/support/KVQDebug.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/purchases/Checkout.h"
#include "economy/store/GameStoreManager.h"
#include "economy/store/WGStoreController.h"
#include "economy/subscriptions/SubscriptionHandler.h"
#include "engine/data/Log.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "ui/audio/Play.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/popups/WGMessagePopup.h"

DESCRIBE(GameStoreUI, Component) {
  REQUIRED(button_back, coinsAnimControl, scroll_category_content, xfm_category_content, shield);
  // The counters listed here may be absent, so code that uses them has to check for null or go
  // through Counters().
  FIELDS(gemAnimControl, goldCurrencyAnimControl, spinAnimControl, foodAnimControl, diceAnimControl,
         showsTitles, hiddenCoinPacks);
  // InitKestrelSingleton names the first of these as text, so renaming the method means changing
  // that string too.
  FUNCTIONS(OnPurchaseNoAdsPackSuccess, AdjustFoodStatView);
}

static constexpr std::string_view kPatience = "patience";

// ---- coming and going ----

void GameStoreUI::InitKestrelSingleton() {
  button_back->clicked.Add(this, &GameStoreUI::Close);
  // Nothing posts this yet: the store hears of its own purchases without it.
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnPurchaseNoAdsPackSuccess");
}

void GameStoreUI::OnStart() {
  WGStoreController::Instance();  // it tells of purchases from now on, also of earlier ones
  // Or-ed in, so that a later failed attempt does not erase an earlier purchase.
  SubscriptionHandler::Instance()->onSubscriptionPurchaseComplete.Add(
      this, [this](bool isBought) { didPurchase |= isBought; });
  object()->GetAbove<OverlayScene>()->onBack = {this, &GameStoreUI::HandleBackButtonClose};
  SetUpCounters();
  RefreshPackItemDisplays();
  Arrive();
}

// Leaves out counters the scene does not have, so callers can use each entry without a check.
std::vector<StatViewInstantiatior*> GameStoreUI::Counters() const {
  std::vector<StatViewInstantiatior*> counters{coinsAnimControl,        gemAnimControl,
                                               goldCurrencyAnimControl, spinAnimControl,
                                               foodAnimControl,         diceAnimControl};
  std::erase(counters, nullptr);
  return counters;
}

// They stand in a row, each in a place of its own, and move only when goods fly to them.
void GameStoreUI::SetUpCounters() {
  const MetaGameBehavior& game = MetaGame();
  for (StatViewInstantiatior* const place : Counters()) {
    place->object()->SetActive(place->created());
    if (auto* const counter = dynamic_cast<CurrencyStatView*>(place->StatView())) {
      counter->autoUpdate = false;
      counter->object()->Stretch();
    }
  }
  // Food and dice depend on what the game supports, which overrides the state the loop above has
  // set.
  if (foodAnimControl) foodAnimControl->object()->SetActive(game.supportsPets());
  if (diceAnimControl) diceAnimControl->object()->SetActive(game.supportsDiceRolls());
  UpdateCoins(App::Player()->credits());
}

void GameStoreUI::Arrive() {
  PlaySound("StoreBell");
  // The list has settled after 0.25 s, so taps get through only once it stands still.
  After(0.35f, {}, [this] { shield->SetActive(false); });
  SceneObject* const list = scroll_category_content->object();
  Tween::Alpha(list, 1, 0.2f).From(0.f);
  Tween::AnchoredY(list, list->anchored().y, 0.25f)
      .From(list->anchored().y - 60)
      .SetEase(Ease::kOutBack);
}

// The system's way back obeys the same lock as the button, so it cannot close the store while
// KeepOpen holds it.
void GameStoreUI::HandleBackButtonClose() {
  if (button_back->interactable()) Close();
}

void GameStoreUI::Close() {
  if (auto* const manager = GameStoreManager::Instance())
    manager->HandleStoreClose(didPurchase, true, false);
}

// Static, so it has no didPurchase to read and reports false even after a purchase.
void GameStoreUI::ForceClose() {
  if (auto* const manager = GameStoreManager::Instance())
    manager->HandleStoreClose(false, true, true);
}

void GameStoreUI::ShowBalances() {
  for (StatViewInstantiatior* const place : Counters())
    if (auto* const counter = dynamic_cast<CurrencyStatView*>(place->StatView()))
      counter->UpdateBalance(true);
  UpdateCoins(App::Player()->credits());
}

void GameStoreUI::UpdateCoins(const Decimal& amount) {
  coinsAnimControl->Set(amount);
}

void GameStoreUI::SetVisible(bool visible) {
  // Changes only the opacity; the object stays active, and its timers and routines run on.
  GetOrAdd<FadeGroup>()->SetAlpha(visible ? 1 : 0);
}

void GameStoreUI::AdjustFoodStatView() {
  static constexpr std::pair<GameId, Vec2> kPlaces[] = {{GameId::Lexomire, {-150, -75}},
                                                        {GameId::Pocketril, {-50, -75}}};
  for (const auto& [game, place] : kPlaces)
    if (foodAnimControl && App::Game() == game) foodAnimControl->object()->SetAnchored(place);
}

// ---- buying ----

void GameStoreUI::PurchaseItemModel(const PurchaseModel& pack) {
  KVQDebug::Log("GameStoreUI.PurchaseItemModel :: canPurchase = false", "#E4784B");
  KeepOpen();
  // The refresh after the purchase scrolls with an empty focus, which returns the list to this
  // position.
  lastScrollPosition = scroll_category_content->position().y;
  GameStoreManager::StoreCategoryFocus.clear();  // the list stays at what is bought
  WGStoreController::Instance()->Purchase(pack);
}

// An answer that never comes must not lock the player in.
void GameStoreUI::KeepOpen() {
  button_back->SetInteractable(false);
  After(8, kPatience, [this] { button_back->SetInteractable(true); });
}

void GameStoreUI::AllowPurchases() {
  // A timer left over would unlock the next purchase too early: if one starts at 0 s and is done
  // at 5 s, and another starts at 6 s, the old timer would free the button at 8 s.
  CancelTimer(kPatience);
  button_back->SetInteractable(true);
}

void GameStoreUI::ShowConnectionRequired() {
  WGMessagePopup::TellOfflineNext();
}

void GameStoreUI::DisplayPurchaseFail(std::string_view title, std::string_view message) {
  WGMessagePopup::TellIn(MetaGame().ShowNext<WGMessagePopup>(), title, message);
  Log::Info("GameStoreUI.DisplayPurchaseFail :: canPurchase = true");
  AllowPurchases();
}

// The goods are the player's already. Coins fly at once, the rest a step later; in a bundle each
// kind has a step of its own. The last to land says that it is over.
void GameStoreUI::DisplayPurchaseSuccess(const PurchaseModel& purchase) {
  constexpr float kStep = 0.9f;
  if (!object()->activeInTree()) return;
  didPurchase = true;
  Checkout::SetShowing(this, true);
  KeepOpen();
  PlaySound("Purchased");
  const Action counted(this, [this] {
    if (--counting_ == 0) OnAnimFinished();
  });
  counting_ = 1;  // until all are on their way

  if (purchase.Credits() > 0) {
    ++counting_;
    coinsAnimControl->PlayGain(purchase.Credits() + purchase.vipAddedCredits);
    // The coin animation is given no callback here, so a timer of 1.8 s reports for it.
    After(2 * kStep, {}, counted);
  }
  const std::pair<CurrencyCollectAnimationInstantiator*, Decimal> others[] = {
      {gemAnimControl, purchase.Gems() + purchase.vipAddedGems},
      {foodAnimControl, purchase.PetsFood()},
      {goldCurrencyAnimControl, purchase.GoldenCurrency()},
      {spinAnimControl, purchase.Spins()},
      {diceAnimControl, purchase.DiceRolls()}};
  float delay = kStep;
  for (const auto& [counter, amount] : others) {
    // A counter that does not play would never report, and counting_ would not get back to 0, so
    // it is skipped before being counted.
    if (amount <= 0 || !counter || !counter->running()) continue;
    // In a bundle with gems and food, the gems start after 1.8 s and the food after 2.7 s. Outside
    // a bundle they all start after 0.9 s.
    if (Contains(purchase.id, "bundle")) delay += kStep;
    ++counting_;
    StartRoutine(AnimatePurchase(counter, amount.Truncate(), counted, delay));
  }
  if (Contains(purchase.id, "remove") || Contains(purchase.id, "starter_pack"))
    OnPurchaseNoAdsPackSuccess();
  // Takes back the 1 set at the start. With coins and gems the count goes from 1 to 3, then here
  // to 2, and to 0 when both have landed. If nothing flies, this call ends the display itself.
  counted();
}

// The amount and the action are taken by value because the routine outlives the loop that starts
// it.
Routine GameStoreUI::AnimatePurchase(CurrencyCollectAnimationInstantiator* animControl,
                                     Decimal amount, Action actionOnComplete, float delay) {
  co_await Seconds(delay);
  animControl->PlayGain(amount, actionOnComplete, scroll_category_content->object());
}

void GameStoreUI::OnAnimFinished() {
  Log::Info("GameStoreUI.OnAnimFinished :: canPurchase = true");
  AllowPurchases();
  OnRewardAnimationsComplete();  // which may close the store
  if (running()) RefreshAndCloseUp();
  // Matches the call in DisplayPurchaseSuccess and has to run even when a listener has closed the
  // store.
  Checkout::SetShowing(this, false);
}

// No-ads packs are no longer for sale once there are no ads, and what stands below them moves up.
void GameStoreUI::RefreshAndCloseUp() {
  const float before = TopOfCoins();
  RefreshPackItemDisplays();
  // The refresh ends in ScrollToCategory, which applies the layout, so this reading is current. If
  // the top rises from 200 to 500, the list starts 300 lower and glides up into place.
  const float distance = TopOfCoins() - before;
  if (distance <= 0) return;
  SceneObject* const list = scroll_category_content->object();
  Tween::AnchoredY(list, list->anchored().y, 0.25f).From(list->anchored().y - distance);
}

void GameStoreUI::OnPurchaseNoAdsPackSuccess() {
  // Set before the refresh, so that the items are updated for a player without ads.
  App::Player()->SetRemovedAds(true);
  RefreshAndCloseUp();
}

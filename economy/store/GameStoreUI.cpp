#include "economy/store/GameStoreUI.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/PrefsSerializationManager.h"
#include "app/support/KVQDebug.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/store/GameStoreManager.h"
#include "economy/store/GameStoreWindowManager.h"
#include "economy/store/StoreHooks.h"
#include "economy/store/StoreMessages.h"
#include "economy/store/WGStoreController.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "net/ServerHandler.h"
#include "ui/popups/WGMessagePopup.h"

using This = GameStoreUI;
static const auto described =
    Describe<This, Component>("GameStoreUI")
        .Required("button_back", &This::button_back)
        .Required("coinsAnimControl", &This::coinsAnimControl)
        .Field("gemAnimControl", &This::gemAnimControl)
        .Field("goldCurrencyAnimControl", &This::goldCurrencyAnimControl)
        .Field("spinAnimControl", &This::spinAnimControl)
        .Field("foodAnimControl", &This::foodAnimControl)
        .Field("diceAnimControl", &This::diceAnimControl)
        .Required("scroll_category_content", &This::scroll_category_content)
        .Required("xfm_category_content", &This::xfm_category_content)
        .Required("shield", &This::shield)
        .Function("OnPurchaseNoAdsPackSuccess", &This::OnPurchaseNoAdsPackSuccess)
        .Function("AdjustFoodStatView", &This::AdjustFoodStatView);

static const ResetWith reset([] {
  This::OnCreatePackItems.Clear();
  This::OnRefreshDisplay.Clear();
  This::OnRewardAnimationsComplete.Clear();
});

static constexpr std::string_view kPatience = "patience";

// ---- coming and going ----

void This::InitKestrelSingleton() {
  button_back->clicked.Add(this, &This::Close);
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnPurchaseNoAdsPackSuccess");
}

void This::OnStart() {
  WGStoreController::Instance();  // it tells of purchases from now on, also of earlier ones
  object()->GetAbove<OverlayScene>()->onBack = {this, &This::HandleBackButtonClose};
  SetUpCounters();
  RefreshPackItemDisplays();
  Arrive();
}

// The counters stand in a row, each in a place of its own, and move only when goods fly to them.
void This::SetUpCounters() {
  const MetaGameBehavior& game = MetaGame();
  for (StatViewInstantiatior* const place : std::initializer_list<StatViewInstantiatior*>{
           coinsAnimControl, gemAnimControl, goldCurrencyAnimControl, spinAnimControl,
           foodAnimControl, diceAnimControl}) {
    if (!place) continue;
    place->object()->SetActive(place->created());
    if (auto* const counter = dynamic_cast<CurrencyStatView*>(place->StatView())) {
      counter->autoUpdate = false;
      counter->object()->Stretch();
    }
  }
  if (foodAnimControl) foodAnimControl->object()->SetActive(game.supportsPets());
  if (diceAnimControl)
    diceAnimControl->object()->SetActive(game.supportsPets() && game.supportsDiceRolls());
  UpdateCoins(App::Player()->credits());
}

void This::Arrive() {
  PlayStoreSound("StoreBell");
  After(0.35f, {}, [this] { shield->SetActive(false); });
  if (App::Game() == GameId::Larderlux) {
    StoreHooks::Get().storeSlides.Run(true);
    Tween::AnchoredX(object(), 0, 0.3f).From(1500.f);
    return;
  }
  SceneObject* const list = scroll_category_content->object();
  Tween::Alpha(list, 1, 0.2f).From(0.f);
  Tween::AnchoredY(list, list->anchored().y, 0.25f)
      .From(list->anchored().y - 60)
      .SetEase(Ease::kOutBack);
}

void This::HandleBackButtonClose() {
  if (button_back->interactable()) Close();
}

void This::Close() {
  if (App::Game() == GameId::Larderlux) StoreHooks::Get().storeSlides.Run(false);
  if (auto* const manager = GameStoreManager::Instance())
    manager->HandleStoreClose(didPurchase, true, false);
}

void This::ForceClose() {
  if (auto* const manager = GameStoreManager::Instance())
    manager->HandleStoreClose(false, true, true);
}

void This::UpdateCoins(const Decimal& amount) {
  coinsAnimControl->Set(amount);
}

void This::SetVisible(bool visible) {
  GetOrAdd<FadeGroup>()->SetAlpha(visible ? 1 : 0);
}

void This::AdjustFoodStatView() {
  if (!foodAnimControl) return;
  if (App::Game() == GameId::Lexomire) foodAnimControl->object()->SetAnchored({-150, -75});
  if (App::Game() == GameId::Pocketril) foodAnimControl->object()->SetAnchored({-50, -75});
}

// ---- buying ----

void This::PurchaseItemModel(const PurchaseModel& pack) {
  if (!canPurchase) return;
  KVQDebug::Log("GameStoreUI.PurchaseItemModel :: canPurchase = false", "#E4784B");
  canPurchase = false;
  button_back->SetInteractable(false);
  // An answer that never comes must not lock the player in.
  After(8, kPatience, [this] { button_back->SetInteractable(true); });
  lastScrollPosition = scroll_category_content->position().y;
  GameStoreManager::StoreCategoryFocus.clear();  // the list stays at what is bought
  WGStoreController::Instance()->Purchase(pack);
}

void This::AllowPurchases() {
  canPurchase = true;
  CancelTimer(kPatience);
  button_back->SetInteractable(true);
}

static WGMessagePopup* ShowMessage() {
  auto* const windows = GameStoreWindowManager::Instance();
  return windows ? windows->ShowPanelryMonolith<WGMessagePopup>(true) : nullptr;
}

void This::ShowConnectionRequired() {
  if (auto* const popup = ShowMessage()) popup->SetupInternetRequired();
}

void This::DisplayPurchaseFail(std::string_view title, std::string_view message) {
  SetupStoreMessage(ShowMessage(), title, message);
  Log::Info("GameStoreUI.DisplayPurchaseFail :: canPurchase = true");
  AllowPurchases();
}

// The goods are the player's already. Coins fly at once, the rest a step later; in a bundle each
// kind has a step of its own. The first to fly says when the next purchase may begin.
void This::DisplayPurchaseSuccess(const PurchaseModel& purchase) {
  constexpr float kStep = 0.9f;
  if (!object()->activeInTree()) return;
  didPurchase = true;
  PlayStoreSound("Purchased");
  Action finish(this, &This::OnAnimFinished);

  if (purchase.Credits() > 0) {
    const Decimal balance = App::Player()->credits();
    coinsAnimControl->OnCompleteCallback = {};
    coinsAnimControl->Play(balance - purchase.Credits() - purchase.vipAddedCredits, balance);
    float wait = 2 * kStep;
    for (const Decimal& other :
         {purchase.Gems(), purchase.GoldenCurrency(), purchase.PetsFood(), purchase.Spins()})
      if (other > 0) wait += kStep;
    After(wait, {}, std::exchange(finish, {}));
  }
  const std::pair<CurrencyCollectAnimationInstantiator*, Decimal> others[] = {
      {gemAnimControl, purchase.Gems() + purchase.vipAddedGems},
      {foodAnimControl, purchase.PetsFood()},
      {goldCurrencyAnimControl, purchase.GoldenCurrency()},
      {spinAnimControl, purchase.Spins()},
      {diceAnimControl, purchase.DiceRolls()}};
  float delay = kStep;
  for (const auto& [counter, amount] : others) {
    if (amount <= 0 || !counter || !counter->running()) continue;
    if (Contains(purchase.id, "bundle")) delay += kStep;
    StartRoutine(AnimatePurchase(counter, amount.Truncate(), std::exchange(finish, {}), delay));
  }
  if (Contains(purchase.id, "remove") || Contains(purchase.id, "starter_pack"))
    OnPurchaseNoAdsPackSuccess();
  finish();  // if there was nothing to show
}

Routine This::AnimatePurchase(CurrencyCollectAnimationInstantiator* animControl, Decimal amount,
                              Action actionOnComplete, float delay) {
  co_await Seconds(delay);
  animControl->PlayGain(amount, actionOnComplete, scroll_category_content->object());
}

void This::OnAnimFinished() {
  Log::Info("GameStoreUI.OnAnimFinished :: canPurchase = true");
  AllowPurchases();
  PrefsSerializationManager::SaveKeystash();
  OnRewardAnimationsComplete();  // which may close the store
  if (running()) RefreshAndCloseUp();
}

// No-ads packs are no longer for sale once there are no ads, and what stands below them moves up.
void This::RefreshAndCloseUp() {
  const float before = TopOfCoins();
  RefreshPackItemDisplays();
  const float distance = TopOfCoins() - before;
  if (distance <= 0) return;
  SceneObject* const list = scroll_category_content->object();
  Tween::AnchoredY(list, list->anchored().y, 0.25f).From(list->anchored().y - distance);
}

void This::OnPurchaseNoAdsPackSuccess() {
  App::Player()->SetRemovedAds(true);
  RefreshAndCloseUp();
  ServerHandler::Instance()->RequestDataFlush();
}

#include "events/season/SeasonPassEventPopup.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/RecyclingList.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventSound.h"
#include "events/frame/kit/EventWindow.h"
#include "events/season/SeasonPassEventHandler.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>

using Popup = SeasonPassEventPopup;
using Handler = SeasonPassEventHandler;
static const auto described =
    Describe<Popup, Component>("SeasonPassEventPopup")
        .Required("mainWindow", &Popup::mainWindow)
        .Required("infoWindow", &Popup::infoWindow)
        .Required("passWindow", &Popup::passWindow)
        .Required("timerText", &Popup::timerText)
        .Required("passTimerText", &Popup::passTimerText)
        .Required("continueButton", &Popup::continueButton)
        .Required("levelButton", &Popup::levelButton)
        .Required("lvlProgressionBar", &Popup::lvlProgressionBar)
        .Required("lvlProgressionText", &Popup::lvlProgressionText)
        .Required("currentTierText", &Popup::currentTierText)
        .Required("currentTierImg", &Popup::currentTierImg)
        .Required("tierIconTextures", &Popup::tierIconTextures)
        .Required("tierList", &Popup::tierList)
        .Required("tierHeader", &Popup::tierHeader)
        .Required("tierLockDivider", &Popup::tierLockDivider)
        .Required("showPassButton", &Popup::showPassButton)
        .Required("activePassGO", &Popup::activePassGO)
        .Required("purchasePassButton", &Popup::purchasePassButton)
        .Required("hintDiscountText", &Popup::hintDiscountText)
        .Required("coinsAnimControl", &Popup::coinsAnimControl)
        .Required("gemAnimControl", &Popup::gemAnimControl)
        .Required("goldCurrencyAnimControl", &Popup::goldCurrencyAnimControl)
        .Required("foodAnimControl", &Popup::foodAnimControl)
        .Required("petCardControl", &Popup::petCardControl)
        .Function("ShowMain", &Popup::ShowMain)
        .Function("ShowInfo", &Popup::ShowInfo)
        .Function("ShowPass", &Popup::ShowPass);

EventWindow& Popup::window() const {
  return *Get<EventWindow>();
}

Handler* Popup::eventHandler() const {
  return window().handler<Handler>();
}

void Popup::OnStart() {
  Handler* const season = eventHandler();
  if (!season) return;  // the window closes by itself
  season->UpdateProgress();
  season->OnPurchaseAttempt.Add(this, &Popup::OnPurchasePlusPass);
  tierList->SetCount(static_cast<int>(season->econ.tiers.size()) + 1);  // the header first
  levelButton->clicked.Add(&window(), &EventWindow::Play);
  continueButton->clicked.Add(&window(), &EventWindow::Play);
  purchasePassButton->OnConnectionClick.Set(this, &Popup::OnConnectPurchaseClick);
  window().refreshed.Add(this, &Popup::UpdateTimerText);
  RefreshUI();
}

// Counters of the golden currency follow only when they are told.
void Popup::OnDisabled() {
  CancelTimers();
  if (NotificationCenter* const notices = NotificationCenter::DefaultCenter())
    notices->PostNotification(nullptr, VazezeZudozaZuvivir::ON_BALANCE_UPDATE);
}

// ---- what it shows ----

void Popup::RefreshUI() {
  Handler& season = *eventHandler();
  const SeasonPassProgression& progression = season.progression;
  ShowMain();
  window().ShowTitle(season.uniqueSeasonName());
  timerText->object()->parent()->SetActive(!onLevelCompleted);

  const bool inLevel = SceneDictator::IsInGameScene();
  continueButton->object()->SetActive(inLevel);
  levelButton->object()->SetActive(!inLevel);
  levelButton->object()->GetBelow<Label>(true)->SetText(
      Format("{0} {1}", Localization::Localize("level_upper", "LEVEL"), MetaGame().PlayerLevel()));

  const EventProgress bar = season.TowardsNextTier();
  const int nextTier = std::min(progression.currentTier + 1, SeasonPassEcon::TOTAL_AWARDS);
  lvlProgressionBar->SetValue(bar.value);
  lvlProgressionBar->fill->SetActive(bar.value > 0);
  lvlProgressionText->SetText(bar.text);
  currentTierText->SetText(ToText(nextTier));
  currentTierImg->SetSprite(tierIconTextures.at(progression.CurrentChestTier()));

  const std::string price = season.GetPlusPackagePrice();
  showPassButton->SetActive(!progression.hasPass);
  activePassGO->SetActive(progression.hasPass);
  showPassButton->Find("Note")->Get<Label>()->SetText(
      Format(Localization::Localize("season_pass_unlock", "Unlock for {0}"), price));
  purchasePassButton->object()->GetBelow<Label>(true)->SetText(price);
  hintDiscountText->SetText(
      Format(Localization::Localize("season_pass_hints",
                                    "Hints cost {0} coins less, picker hints {1} less"),
             season.econ.PassHintDiscount, season.econ.PassPickerHintDiscount));
  ScrollToTier(nextTier - 1);
}

void Popup::ShowPane(SceneObject* pane) {
  for (SceneObject* const each : {mainWindow.get(), infoWindow.get(), passWindow.get()})
    each->SetActive(each == pane);
  Tween::Alpha(pane, 1, 0.2f).From(0);
  UpdateTimerText();
}

void Popup::UpdateTimerText() {
  Handler* const season = eventHandler();
  if (!season) return;
  const std::string left = season->GetTimeLeft().Format("d:hh:mm:ss");
  timerText->SetText(left);
  passTimerText->SetText(
      Format("{0} {1}", Localization::Localize("season_pass_ends", "SEASON ENDS IN"), left));
}

void Popup::ScrollToTier(int tierIndex) {
  constexpr float kSpeed = 3000;  // units a second
  After(0.1f, "scroll", [this, tierIndex] {
    const float top = static_cast<float>(tierIndex) * tierList->row->height();
    tierList->Get<ScrollView>()->GlideTo({0, top}, top / kSpeed);
  });
}

// ---- claiming ----

void Popup::OnRewardClaim(int index, bool isPassReward) {
  Handler* const season = eventHandler();
  if (!season) return;
  SceneObject* const row = tierList->RowOf(index + 1);
  for (const auto& [item, amount] : season->ClaimAward(index, isPassReward))
    claimedAwards.push_back(
        {item, amount.ToInt(), season->GetRewardedPetCards(), row, App::Player()->credits()});
  PlayEventSound("SeasonClaim");
  if (!animating_) AnimateClaimedAward();
}

void Popup::AnimateClaimedAward() {
  animating_ = !claimedAwards.empty();
  if (!animating_) return;
  const Claimed award = claimedAwards.front();
  claimedAwards.pop_front();
  // A counter leaves after it has called back, and the next award may need the same one.
  const Action next(this, [this] { After(0, "next", {this, &Popup::AnimateClaimedAward}); });
  switch (award.item) {
    case SeasonItem::Coins:
      if (award.from) coinsAnimControl->SetCoinStartPosition(award.from->worldPosition());
      return AnimateCoins(award.credits - award.amount, award.credits, next);
    case SeasonItem::Cards:
      return AnimatePetCards(award.cards, next);
    case SeasonItem::Food:
      return foodAnimControl->PlayGain(award.amount, next, award.from);
    case SeasonItem::Gems:
      return gemAnimControl->PlayGain(award.amount, next, award.from);
    case SeasonItem::GoldenCurrency:
      return goldCurrencyAnimControl->PlayGain(award.amount, next, award.from);
    case SeasonItem::TreasureChest:
      return next();
  }
}

void Popup::AnimateCoins(const Decimal& fromAmount, const Decimal& toAmount,
                         Action actionOnComplete) {
  coinsAnimControl->OnCompleteCallback = std::move(actionOnComplete);
  coinsAnimControl->Play(fromAmount, toAmount);
}

void Popup::AnimatePetCards(const PetCardRewards::Cards& petCards, Action actionOnComplete) {
  PetCardRewards::OfThisGame()->Show(petCards, *petCardControl, std::move(actionOnComplete));
}

// ---- the plus pass ----

void Popup::OnConnectPurchaseClick(bool connected) {
  Handler* const season = eventHandler();
  if (!season || Get<KVQWindow>()->leaving()) return;
  if (!connected) return GiveWayToMessage({PurchaseResult::kOffline, {}});
  Hold(true);
  season->PurchasePlusPassPackage(this, [this](const PurchaseResult& result) {
    Hold(false);
    if (!result.bought()) GiveWayToMessage(result);
  });
}

void Popup::OnPurchasePlusPass(bool success) {
  Hold(false);
  if (!success) return GiveWayToMessage({PurchaseResult::kFailed, {}});
  PlayEventSound("SeasonPass");
  RefreshUI();
  Tween::PunchScale(activePassGO, {0.25f, 0.25f}, 0.8f).SetDelay(0.2f);
  tierList->Refresh();
}

void Popup::Hold(bool held) {
  window().Hold(held);
  purchasePassButton->WaitingStatus(held);
}

void Popup::GiveWayToMessage(const PurchaseResult& result) {
  if (Get<KVQWindow>()->leaving()) return;
  const WGMessagePopup::Answer comeBack = [] {
    if (Handler::IsPlaying()) MetaGame().ShowPanelryMonolith<Popup>(true);
    return true;
  };
  if (auto* const message = MetaGame().ShowPanelryMonolith<WGMessagePopup>(true))
    message->SetupMessage(result.title(), result.message(), {true, false},
                          {Localization::Localize("ok_upper", "OK"), ""}, false,
                          {comeBack, comeBack});
  window().StepAside();
}

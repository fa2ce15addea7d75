/*
 * Fills the season window from the event handler and plays claimed rewards one after another. On
 * start it brings the progress up to date, subscribes to the handler and the buttons, and draws
 * everything once; later refreshes of the window touch only the countdown and what depends on it.
 * A tap in a list row arrives at OnRewardClaim, where the handler pays at once and the awards join
 * a queue that AnimateClaimedAward empties, one animation after the other. A purchase also goes
 * through the handler, and the window is held until its outcome is known.
 */
#include "events/season/SeasonPassEventPopup.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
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
#include "events/frame/kit/TimeLeft.h"
#include "events/season/SeasonPassEventHandler.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>

DESCRIBE(SeasonPassEventPopup, EventPopup) {
  REQUIRED(mainWindow, infoWindow, passWindow, head, timerText, passTimerText, continueButton,
           levelButton, nextTierCaption, lvlProgressionBar, lvlProgressionText, currentTierText,
           currentTierImg, tierIconTextures, tierList, tierHeader, tierLockDivider, showPassButton,
           activePassGO, purchasePassButton, hintDiscountText, coinsAnimControl, gemAnimControl,
           goldCurrencyAnimControl, foodAnimControl, petCardControl);
  FUNCTIONS(ShowMain, ShowInfo, ShowPass);
}

SeasonPassEventHandler* SeasonPassEventPopup::eventHandler() const {
  return window().handler<SeasonPassEventHandler>();
}

void SeasonPassEventPopup::OnStart() {
  SeasonPassEventHandler* const season = eventHandler();
  if (!season) return;  // the window closes by itself
  // Comes first because currentTier is only as fresh as its last computation, and RefreshUI draws
  // from it.
  season->UpdateProgress();
  season->OnPurchaseAttempt.Add(this, &SeasonPassEventPopup::OnPurchasePlusPass);
  tierList->SetCount(static_cast<int>(season->econ.tiers.size()) + 1);  // the header first
  levelButton->clicked.Add(&window(), &EventWindow::Play);
  continueButton->clicked.Add(&window(), &EventWindow::Play);
  purchasePassButton->OnConnectionClick.Set(this, &SeasonPassEventPopup::OnConnectPurchaseClick);
  window().refreshed.Add(this, &SeasonPassEventPopup::UpdateTimerText);
  RefreshUI();
}

// Counters of the golden currency follow only when they are told.
void SeasonPassEventPopup::OnDisabled() {
  CancelTimers();
  if (NotificationCenter* const notices = NotificationCenter::DefaultCenter())
    notices->PostNotification(nullptr, VazezeZudozaZuvivir::ON_BALANCE_UPDATE);
}

// ---- what it shows ----

void SeasonPassEventPopup::RefreshUI() {
  // Callers must be sure that there is a handler, as it is dereferenced at once.
  SeasonPassEventHandler& season = *eventHandler();
  const SeasonPassProgression& progression = season.progression;
  ShowMain();
  window().ShowTitle(season.uniqueSeasonName());
  head->SetSprite(season.Picture("head"));
  timerText->object()->parent()->SetActive(!onLevelCompleted);

  const bool inLevel = SceneDictator::IsInGameScene();
  continueButton->object()->SetActive(inLevel);
  levelButton->object()->SetActive(!inLevel);
  levelButton->object()->GetBelow<Label>(true)->SetText(
      Format("{0} {1}", Localization::Localize("level_upper", "LEVEL"), MetaGame().PlayerLevel()));

  const EventProgress bar = season.TowardsNextTier();
  // Stays on the last tier once the ladder is climbed: currentTier 4 gives 5, but TOTAL_AWARDS
  // gives TOTAL_AWARDS and not one more.
  const int nextTier = std::min(progression.currentTier + 1, SeasonPassEcon::TOTAL_AWARDS);
  lvlProgressionBar->SetValue(bar.value);
  lvlProgressionBar->fill->SetActive(bar.value > 0);
  const bool atTheTop = progression.currentTier >= SeasonPassEcon::TOTAL_AWARDS;
  nextTierCaption->SetActive(!atTheTop);
  lvlProgressionText->SetText(
      atTheTop ? Localization::Localize("season_all_tiers", "All tiers reached!") : bar.text);
  currentTierText->SetText(ToText(nextTier));
  // `at` throws for a band without a texture, so tierIconTextures needs an entry for each band
  // that can come up.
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

// Leaves one of the three panes active and fades it in. The countdown is written at once, so that
// the pane does not wait for the window's next refresh to show it.
void SeasonPassEventPopup::ShowPane(SceneObject* pane) {
  for (SceneObject* const each : {mainWindow.get(), infoWindow.get(), passWindow.get()})
    each->SetActive(each == pane);
  Tween::Alpha(pane, 1, 0.2f).From(0);
  UpdateTimerText();
}

void SeasonPassEventPopup::UpdateTimerText() {
  SeasonPassEventHandler* const season = eventHandler();
  if (!season) return;
  const std::string left = TimeLeft::Ticking(season->GetTimeLeft());
  timerText->SetText(left);
  passTimerText->SetText(
      Format("{0} {1}", Localization::Localize("season_pass_ends", "SEASON ENDS IN"), left));
  // What is open can still be claimed after the end, but no pass can be bought.
  window().closesAtEnd = season->Owes().things.empty();
  if (season->GetTimeLeft() > TimeSpan()) return;
  timerText->object()->parent()->SetActive(false);
  showPassButton->SetActive(false);
  // Opening the pass pane after the end leads here too: ShowPass activates it, this line goes back
  // to the main pane, and ShowPane calls this method again. By then passWindow is inactive, so the
  // recursion stops.
  if (passWindow->active()) ShowMain();
}

// The target lies tierIndex row heights from the top, and row 0 is the header, so 5 brings the row
// of tier 4 to the top with tier 5 next. The duration depends on the target alone, not on where
// the list stands: 6000 units down take 2 seconds.
void SeasonPassEventPopup::ScrollToTier(int tierIndex) {
  constexpr float kSpeed = 3000;  // units a second
  After(0.1f, "scroll", [this, tierIndex] {
    const float top = static_cast<float>(tierIndex) * tierList->row->height();
    tierList->Get<ScrollView>()->GlideTo({0, top}, top / kSpeed);
  });
}

// ---- claiming ----

void SeasonPassEventPopup::OnRewardClaim(int index, bool isPassReward) {
  SeasonPassEventHandler* const season = eventHandler();
  if (!season) return;
  // The header takes row 0, so tier 7 is found in row 8.
  SceneObject* const row = tierList->RowOf(index + 1);
  // ClaimAward runs once, before the loop body, so the cards and credits read in the body are
  // those after the whole claim. Both are copied into the entry, because another claim may change
  // them while this one still waits its turn. A claim that yields nothing queues nothing.
  for (const auto& [item, amount] : season->ClaimAward(index, isPassReward))
    claimedAwards.push_back(
        {item, amount.ToInt(), season->GetRewardedPetCards(), row, App::Player()->credits()});
  PlaySound("SeasonClaim");
  // While an animation runs, new awards just wait in the queue; starting here as well would run
  // two chains at once.
  if (!animating_) AnimateClaimedAward();
}

void SeasonPassEventPopup::AnimateClaimedAward() {
  // The flag falls only here, when the queue is found empty; the next claim then starts the chain
  // again.
  animating_ = !claimedAwards.empty();
  if (!animating_) return;
  // A copy, since pop_front destroys the element whose values are still needed below.
  const Claimed award = claimedAwards.front();
  claimedAwards.pop_front();
  // A counter leaves after it has called back, and the next award may need the same one.
  const Action next(this, [this] {
    After(0, "next", {this, &SeasonPassEventPopup::AnimateClaimedAward});
  });
  switch (award.item) {
    case SeasonItem::Coins:
      if (award.from) coinsAnimControl->SetCoinStartPosition(award.from->worldPosition());
      // Counts over the balance as it was right after the claim: 100 coins that brought the player
      // to 350 run from 250 to 350, even if more coins have come since.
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
      // There is nothing to animate, but the chain must go on: without this call animating_ would
      // stay true and the awards behind it would never be shown.
      return next();
  }
}

void SeasonPassEventPopup::AnimateCoins(const Decimal& fromAmount, const Decimal& toAmount,
                                        Action actionOnComplete) {
  coinsAnimControl->OnCompleteCallback = std::move(actionOnComplete);
  coinsAnimControl->Play(fromAmount, toAmount);
}

void SeasonPassEventPopup::AnimatePetCards(const PetCardRewards::Cards& petCards,
                                           Action actionOnComplete) {
  PetCardRewards::OfThisGame()->Show(petCards, *petCardControl, std::move(actionOnComplete));
}

// ---- the plus pass ----

void SeasonPassEventPopup::OnConnectPurchaseClick(bool connected) {
  SeasonPassEventHandler* const season = eventHandler();
  if (!season || Get<KVQWindow>()->leaving()) return;
  if (!connected) return GiveWayToMessage({PurchaseResult::kOffline, {}});
  // Set before the purchase starts, because an outcome that never reaches the store could call
  // back at once, and a hold set after that would remain.
  window().Hold(true);
  season->PurchasePlusPassPackage(this, [this](const PurchaseResult& result) {
    window().Hold(false);
    if (result.needsMessage()) GiveWayToMessage(result);
  });
}

// Runs through the subscription made in OnStart, beside the callback given with the purchase. Only
// that callback shows a message, so a failure is not told twice.
void SeasonPassEventPopup::OnPurchasePlusPass(bool success) {
  window().Hold(false);
  if (!success) return;  // whoever asked tells why
  PlaySound("SeasonPass");
  RefreshUI();
  Tween::PunchScale(activePassGO, {0.25f, 0.25f}, 0.8f).SetDelay(0.2f);
  // RefreshUI leaves the rows alone; they are redrawn here to lose their locks and to offer the
  // pass rewards of tiers already reached.
  tierList->Refresh();
  ScrollToTier(0);  // what it has opened at once begins there
}

void SeasonPassEventPopup::GiveWayToMessage(const PurchaseResult& result) {
  // The outcome of a purchase may arrive when the window is already on its way out; it is then
  // dropped.
  if (Get<KVQWindow>()->leaving()) return;
  Checkout::GiveWay(this, result, &SeasonPassEventHandler::IsPlaying);
  window().StepAside();
}

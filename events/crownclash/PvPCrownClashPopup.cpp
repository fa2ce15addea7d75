/*
 * Drives one window through two views. SetUpWindow has the event settle itself and then picks the
 * race or, if there is something to collect, the result. The race view refreshes crowns, prize and
 * clock, and UpdateTimerText turns to the result when time is up. CollectReward has the event pay,
 * then closes the window, after the coins have flown if there are any. The event may go away while
 * the window is open, so callbacks check Instance before they use it.
 */
#include "events/crownclash/PvPCrownClashPopup.h"

#include "app/player/Deeds.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/crownclash/PvpCrownClashEvent.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/TimeLeft.h"
#include "net/NetworkConnectivityPinger.h"
#include "social/contests/ContestText.h"
#include "social/contests/SocialPhoto.h"
#include "social/identity/AvatarConfig.h"

DESCRIBE(PvPCrownClashPopup, ClashWindow) {
  REQUIRED(appleCollector, coinRewardText, appleRewardText, playerNameText, opposingNameText,
           facebookImage, playerCrown, opposingCrown, consolation);
  FIELDS(infoAppleRewardText);
}

void PvPCrownClashPopup::SetUpWindow(bool) {
  // The event may call this again on a window that is already open; once the reward is taken, that
  // must not bring the result back.
  if (!PvpCrownClashEvent::Instance || collected_) return;
  // Settling comes first, because canCollectReward only looks whether a result has been stored and
  // does not work one out.
  PvpCrownClashEvent::Instance->CheckCalculateReward();
  myEvent = PvpCrownClashEvent::Instance->myData();
  ShowAtStart({this, [this] {
                 if (!PvpCrownClashEvent::Instance) return CloseWindow();
                 PvpCrownClashEvent::Instance->canCollectReward() ? DisplayCrownClashResult()
                                                                  : DisplayEvent();
               }});
}

void PvPCrownClashPopup::OnStart() {
  ClashWindow::OnStart();
  // Recorded in the saved data, so that the next game scene does not open the window by itself
  // again.
  if (PvpCrownClashEvent::Instance) PvpCrownClashEvent::Instance->SetWindowSeen();
}

PvPCrownClashPopup::AccessPoint PvPCrownClashPopup::AccessPointIn(bool gameScene) const {
  return gameScene ? AccessPoint::applepicking_gameplay_event_button
                   : AccessPoint::applepicking_lobby_event_button;
}

void PvPCrownClashPopup::CleanUI() {
  ClashWindow::CleanUI();
  for (Label* const text : {coinRewardText.get(), playerNameText.get(), opposingNameText.get()})
    text->SetText("NULL");
  // Only the losing branch of the result turns it on.
  consolation->SetActive(false);
}

void PvPCrownClashPopup::Crown(bool player, bool rival) {
  playerCrown->SetActive(player);
  opposingCrown->SetActive(rival);
}

// ---- the race ----

void PvPCrownClashPopup::DisplayEvent() {
  CleanUI();
  // Offline, picked apples are not counted and the rival stays as last seen until the end, hence
  // the other text.
  primaryWindowText->SetText(
      NetworkConnectivityPinger::Connected()
          ? Localization::Localize("apple_picking_popup_info",
                                   "The player that earns the most #currency wins!")
          : Localization::Localize("internet_required_updates", "Internet required for updates!"));
  ShowInfoButton();
  OfferToPlay({this, [this](bool) { LoadGameplayScene(); }});
  ShowRunning({this, [this] {
                 if (!PvpCrownClashEvent::Instance) return;
                 DisplayPlayerValues();
                 DisplayCurrentPrize();
                 UpdateTimerText();  // last: it may bring the other view
               }});
}

// Needs a living event: both callers make sure of it first.
void PvPCrownClashPopup::DisplayPlayerValues() {
  PvpCrownClashEvent& clash = *PvpCrownClashEvent::Instance;
  const AvatarConfig& playerAvatarHandler = AvatarConfig::OfPlayers();
  const int mine = clash.membershipCrowns(), theirs = clash.getOpponentCrowns();
  playerNameText->SetText(clash.playerName());
  playerClubImage->SetSprite(playerAvatarHandler.GetAvatarSpriteByID(clash.playerSprite()));
  facebookImage->ShowMine();
  opposingNameText->SetText(clash.opponentName());
  opposingClubImage->SetSprite(
      playerAvatarHandler.GetAvatarSpriteByID(clash.opponentPlayerSprite()));
  ShowPoints(PvpCrownClashEvent::CrownText(mine), PvpCrownClashEvent::CrownText(theirs));
  playerBarImage->SetFill(ShareOfBar(mine, theirs));
  // A tie leaves both crowns off; the result view then gives the player his.
  Crown(mine > theirs, theirs > mine);
}

void PvPCrownClashPopup::DisplayCurrentPrize() {
  PvpCrownClashEvent& clash = *PvpCrownClashEvent::Instance;
  const PrizeTable& coins = clash.getCoinRewards();
  // The crowns of both sides together pick the row, and the same row serves both tables. With the
  // built-in tables, 300 against 250 makes 550, which reaches "500": 100 coins and 25 apples, with
  // a "+" because higher rows remain.
  const std::string row = coins.Reached(clash.getOpponentCrowns() + clash.membershipCrowns());
  const std::string_view more = coins.IsLast(row) ? "" : "+";
  coinRewardText->SetText(Concat(AmountText(coins.AmountAt(row)), more));
  appleRewardText->SetText(Concat(AmountText(clash.getAppleRewards().AmountAt(row)), more));
}

// Works in two stages around the end. With less than a second left the buttons are locked; only
// when more than a second has passed since the end is the result settled and shown. So at 0.5 and
// at -0.5 the window just waits, and at -1.5 it moves on, or closes if there is nothing to
// collect.
void PvPCrownClashPopup::UpdateTimerText() {
  if (!myEvent) return;
  const TimeSpan left = Remaining();
  timerText->SetText(TimeLeft::Ticking(left));
  if (left.totalSeconds() >= 1) return;
  // DisplayCrownClashResult enables it again.
  closeButton->SetInteractable(false);
  LockButtons();
  if (left.totalSeconds() >= -1) return;
  PvpCrownClashEvent::Instance->CheckCalculateReward();  // which shows the result here
  if (!PvpCrownClashEvent::Instance->canCollectReward()) return CloseWindow();
  if (timerParent->active()) DisplayCrownClashResult();  // it was settled before
}

void PvPCrownClashPopup::FillInfo() {
  if (const PvpCrownClashEvent* const clash = PvpCrownClashEvent::Instance)
    FillInfoRows(clash->getCoinRewards(), clash->getAppleRewards(), infoAppleRewardText,
                 [](int threshold) { return AmountText(threshold); });
}

// ---- the result ----

static Json Reward() {
  return PvpCrownClashEvent::Instance ? PvpCrownClashEvent::Instance->rewardData() : Json();
}

void PvPCrownClashPopup::DisplayCrownClashResult() {
  const Json reward = Reward();
  // An object also proves that the event still exists, which DisplayPlayerValues relies on.
  if (!reward.IsObject()) {
    Log::Error(
        "trying to open crown clash pvp reward window without any valid reward available. How did "
        "we get this far?");
    return CloseWindow();
  }
  CleanUI();
  closeButton->SetInteractable(true);
  DisplayPlayerValues();
  const Press collect(this, [this](bool) { CollectReward(); });
  // Zero coins stand for a loss: Outcome writes no coins when the rival has more crowns.
  if (reward["coins"].Int() < 1) {
    primaryWindowText->SetText(Localization::Localize("you_lost", "You Lost."));
    consolation->SetActive(true);
    // A loss is collected too, although it pays nothing, because this marks the record as rewarded
    // and keeps the result from being offered again.
    const Press goOn(this, [this](bool) {
      const Deeds::TimePasses readingIsNoDeed;
      CollectReward();
    });
    return OfferSecondary(ContestText::Continue(), goOn);
  }
  coinRewardText->SetText(AmountText(reward["coins"].Int()));
  appleRewardText->SetText(AmountText(reward["golden"].Int()));
  Crown(true, false);  // also after a tie
  ShowVictory(Localization::Localize("you_won_excl_upper", "YOU WON!"), collect);
}

void PvPCrownClashPopup::CollectReward() {
  // A second press must not start another collection.
  if (std::exchange(collected_, true)) return;
  LockButtons();
  // Read before the event collects, since rewardData returns null once the record is marked as
  // rewarded.
  const Json reward = Reward();
  if (!reward.IsObject()) {
    Log::Error(
        "trying to reward crown clash pvp reward window without any valid reward available. How "
        "did we get this far?");
    return CloseWindow();
  }
  PvpCrownClashEvent::Instance->CollectReward();
  const int coins = reward["coins"].Int(), apples = reward["golden"].Int();
  // Nothing to fly, as after a loss, so nothing would call CloseWindow later.
  if (coins < 1 || apples < 1) return CloseWindow();
  window().Hold(true);  // until they have flown
  // Only the landing of the coins closes the window; the apples fly alongside with no callback.
  coinCollector->PlayGain(coins, {this, &PvPCrownClashPopup::CloseWindow}, rewardBox);
  appleCollector->PlayGain(apples, {}, appleRewardText->object()->parent());
}

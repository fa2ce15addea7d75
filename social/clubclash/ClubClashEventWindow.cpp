/*
 * Draws the club match in one of three views: the running match, the wait for an opponent or a
 * result, and the result with its prize. DueView derives the view from the event's state and
 * ShowDueView changes to it, at the start and again when a refresh ends the wait. A drawing method
 * begins with CleanUI and then fills only what its view needs. Without a club the running match
 * turns into an invitation to find one. The event object may vanish while the window is open, so
 * what runs later tests Instance again.
 */
#include "social/clubclash/ClubClashEventWindow.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/SceneDictator.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/TimeLeft.h"
#include "net/NetworkConnectivityPinger.h"
#include "social/clubclash/ClubClashEvent.h"
#include "social/clubs/LeaguesManager.h"
#include "social/contests/ContestText.h"
#include "social/identity/AvatarConfig.h"
#include "ui/popups/WGMessagePopup.h"

using KVQ::Social::Leagues::LeaguesManager;
DESCRIBE(ClubClashEventWindow, ClashWindow) {
  REQUIRED(goldenCollector, rewardText, rewardGoldenCurrencyText, playerContributionText,
           playerTeamNameText, opposingTeamNameText, playerTeamNameBox, opposingTeamNameBox,
           missingOpponentClubImage);
  FIELDS(infoRewardGoldenCurrencyText);
}

static auto MyClub() {
  return LeaguesManager::IsAvailableAndInGuild() ? LeaguesManager::DAO()->MyGuild() : nullptr;
}

static SpriteRef Badge(int id) {
  return LeaguesManager::guildAvatarHandler().GetAvatarSpriteByID(id);
}

// Empty, with a warning in the log, when there is no opponent or the value is no number, so that
// callers can leave a text alone and not show a wrong count. Instance must exist.
static std::optional<int> OpponentsNumber(std::string_view key) {
  if (int number = 0; FromText(ClubClashEvent::Instance->opponentData[key].Text(), number))
    return number;
  Log::Warning("unable to parse opposing club ", key);
  return {};
}

// ---- which view ----

// The counts stay fresh, and who waits for a match or a result sees it when the server has it.
void ClubClashEventWindow::OnCreated() {
  ClashWindow::OnCreated();
  window().refreshed.Add(this, [this] {
    GameEventsManager::Instance()->CheckAndRequestServerEvents();
    // Only the waiting view gives way by itself. View::None is left out because ShowDueView would
    // answer it by closing the window under the player.
    if (view_ == View::InBetween && DueView() != View::None) ShowDueView();
  });
}

void ClubClashEventWindow::SetUpWindow(bool) {
  ShowAtStart({this, &ClubClashEventWindow::ShowDueView});
}

// A prize comes before everything else, even after the end. A missing opponent means waiting only
// for a club member; without a club it falls through to the event view, which then invites. What
// is left, such as a status of kRewarded with no prize to collect, gives None.
ClubClashEventWindow::View ClubClashEventWindow::DueView() {
  const ClubClashEvent* const clash = ClubClashEvent::Instance;
  if (!clash) return View::None;
  if (clash->hasRewardData()) return View::Result;
  const bool open = clash->curStatus == ClubClashEvent::kCreated;
  if (MyClub() && clash->opponentData.IsNull() && open) return View::InBetween;
  if (clash->IsEventExpired()) return View::InBetween;
  return open ? View::Event : View::None;
}

void ClubClashEventWindow::ShowDueView() {
  const View due = DueView();
  // Once collecting has begun the prize is gone from the event, and DueView would name another
  // view or none. Stopping here lets the flying coins finish.
  if (collected_) return;
  if (due == View::None) return CloseWindow();
  // A view already on screen is not built anew; its running action keeps it up to date.
  if (due == view_) return;
  if (due == View::Result) return DisplayCrownClashResult();
  due == View::Event ? DisplayEvent() : DisplayInBetweenState();
}

ClubClashEventWindow::AccessPoint ClubClashEventWindow::AccessPointIn(bool gameScene) const {
  return gameScene ? AccessPoint::clubclash_gameplay_event_button
                   : AccessPoint::clubclash_lobby_event_button;
}

void ClubClashEventWindow::CleanUI() {
  ClashWindow::CleanUI();
  for (Label* const text :
       {rewardText.get(), rewardGoldenCurrencyText.get(), playerContributionText.get(),
        playerTeamNameText.get(), opposingTeamNameText.get()})
    text->SetText("NULL");
  playerTeamNameBox->SetActive(false);
  opposingTeamNameBox->SetActive(false);
}

// ---- the match ----

void ClubClashEventWindow::DisplayEvent() {
  CleanUI();
  view_ = View::Event;
  myEvent = ClubClashEvent::Instance->myData();
  // From here on the event no longer opens this window by itself at the start of a level.
  ClubClashEvent::Instance->SetPrompted();
  // Comes before the club is looked up, so that someone who has left a club still sees what he
  // earned.
  DisplayContribution();
  if (!MyClub()) return DisplayInvitation();

  primaryWindowText->SetText(
      NetworkConnectivityPinger::Connected()
          ? Localization::Localize("club_most_apples_wins",
                                   "Club that earns the most #currency wins!")
          : Localization::Localize("connect_for_udpates", "Internet required for updates!"));
  ShowInfoButton();
  OfferToPlay({this, &ClubClashEventWindow::LoadGameplayScene});
  // Runs again and again while the view is up, and the event may end in between, hence the test
  // before anything is drawn.
  ShowRunning({this, [this] {
                 if (!ClubClashEvent::Instance) return;
                 DisplayClubValues();
                 DisplayCurrentPrize();
                 UpdateTimerText();  // last: it may bring another view
               }});
}

void ClubClashEventWindow::DisplayContribution() {
  const int earned = ClubClashEvent::Instance->membershipCrowns();
  // The count is used twice: to choose between singular and plural, and to fill in {0}.
  playerContributionText->SetText(Format(
      Localization::Localize("earn_apples_for_club", "You've earned {0} #currency for your Club!",
                             "You've earned {0} #currency_s for your Club!", earned),
      earned));
}

void ClubClashEventWindow::DisplayClubValues() {
  const ClubClashEvent& clash = *ClubClashEvent::Instance;
  const Json& opponent = clash.opponentData;
  const auto club = MyClub();
  // Both sides are needed for a comparison. Without them the names stay hidden, as CleanUI left
  // them.
  if (!club || opponent.IsNull()) return;
  const int mine = clash.clubCrowns(), theirs = opponent["crowns"].Int();
  playerTeamNameBox->SetActive(true);
  playerTeamNameText->SetText(club->Name);
  playerClubImage->SetSprite(Badge(club->AvatarId));
  opposingTeamNameBox->SetActive(opponent.Has("name"));
  opposingTeamNameText->SetText(opponent["name"].Text());
  if (opponent.Has("avatar")) opposingClubImage->SetSprite(Badge(opponent["avatar"].Int()));
  ShowPoints(ClubClashEvent::CountText(mine), ClubClashEvent::CountText(theirs));
  // At 0 to 0 there is no share to show, so the bar stays as it is.
  if (mine > 0 || theirs > 0) playerBarImage->SetFill(ShareOfBar(mine, theirs));
}

// The plus says that a higher row can still be reached. With the built-in golden table, row "200"
// gives "10+" and the last row, "500", gives "140". A row worth less than 1 shows the base amount
// instead.
static std::string PrizeText(const PrizeTable& table, const std::string& row) {
  const int amount = table.AmountAt(row);
  return Concat(AmountText(amount < 1 ? table.AmountAt(PrizeTable::kBase) : amount),
                table.IsLast(row) ? "" : "+");
}

void ClubClashEventWindow::DisplayCurrentPrize() {
  const ClubClashEvent& clash = *ClubClashEvent::Instance;
  if (clash.opponentData.IsNull()) return;
  const std::optional<int> capacity = OpponentsNumber("capacity");
  // Asked for only when the capacity could be read, so that a missing opponent value is logged
  // once and not twice on each pass.
  const std::optional<int> crowns = capacity ? OpponentsNumber("crowns") : std::nullopt;
  if (!crowns) return;
  // Both clubs fill one pool, and a threshold is multiplied by the seats of both. With 20 seats
  // each, threshold 100 takes 4,000 crowns, so a pool of 4,500 shows "5+" in the built-in golden
  // table. The sums are made in 64 bits so that two large counts cannot overflow.
  const int64_t pool = int64_t{clash.clubCrowns()} + *crowns;
  const int64_t seats = int64_t{clash.clubCapacity()} + *capacity;
  const PrizeTable &coins = clash.rewardValues(), &golden = clash.rewardValuesGoldenCurrency();
  rewardText->SetText(PrizeText(coins, coins.Reached(pool, seats, true)));
  rewardGoldenCurrencyText->SetText(PrizeText(golden, golden.Reached(pool, seats)));
}

void ClubClashEventWindow::UpdateTimerText() {
  if (!myEvent || !ClubClashEvent::Instance) return;
  // Time left, down to exactly zero, only updates the clock. Below zero the match is over: the
  // report asks the server for news, and the waiting view takes over until a refresh finds the
  // result.
  if (Remaining() >= TimeSpan()) return timerText->SetText(TimeLeft::Ticking(Remaining()));
  ClubClashEvent::Instance->PutData(0);  // for the answer
  DisplayInBetweenState();
}

void ClubClashEventWindow::FillInfo() {
  const ClubClashEvent* const clash = ClubClashEvent::Instance;
  const std::optional<int> capacity = clash ? OpponentsNumber("capacity") : std::nullopt;
  if (!capacity) return;
  // The rows show what both clubs need together, not the threshold for one seat: 500 with 40 seats
  // is 20,000. Since seats has 64 bits, the product is made in 64 bits, too.
  const int64_t seats = int64_t{clash->clubCapacity()} + *capacity;
  FillInfoRows(clash->rewardValues(), clash->rewardValuesGoldenCurrency(),
               infoRewardGoldenCurrencyText,
               [seats](int threshold) { return ClubClashEvent::CountText(threshold * seats); });
}

void ClubClashEventWindow::LoadGameplayScene(bool) {
  // In any other scene the button does nothing.
  const SceneType scene = SceneDictator::GetActiveSceneType();
  if (scene == SceneType::Lobby || scene == SceneType::Game) Play();
}

// ---- without a club ----

void ClubClashEventWindow::DisplayInvitation() {
  // Without the clubs' manager there would be no badges to draw and no club to find.
  if (!LeaguesManager::IsAvailable()) {
    Log::Warning("no leagues manager available, closing Crown Clash popup");
    return CloseWindow();
  }
  ClubClashEvent& clash = *ClubClashEvent::Instance;
  // The two badges are drawn once and kept in the event, so they stay the same when the window is
  // opened again.
  clash.DrawFallbackImages();
  playerClubImage->SetSprite(Badge(clash.fallbackMyClubImageIndex));
  opposingClubImage->SetSprite(Badge(clash.fallbackOtherClub));
  playerBarImage->SetFill(0.5f);
  primaryWindowText->SetText(
      Localization::Localize("club_clash_info", "Club that earns the most #currency wins!"));
  // There are no crowns to reckon with here, so the largest prize of each table is shown, under a
  // header that says "up to".
  rewardText->SetText(AmountText(clash.rewardValues().Largest()));
  rewardGoldenCurrencyText->SetText(AmountText(clash.rewardValuesGoldenCurrency().Largest()));
  OfferSecondary(Localization::Localize("find_club_upper", "FIND CLUB"),
                 {this, &ClubClashEventWindow::FindClubButtonClick});
  // Only the clock runs here, as there are no club values to refresh.
  ShowRunning({this, &ClubClashEventWindow::UpdateTimerText});
  rewardHeaderText->SetText(Localization::Localize("rewards_up_to_upper", "REWARDS UP TO"));
}

void ClubClashEventWindow::FindClubButtonClick(bool connected) {
  // A connection alone is not enough: the club list needs a manager that has had its first answer.
  // Otherwise the player is told that he is offline.
  if (connected && LeaguesManager::IsAvailable() &&
      LeaguesManager::Instance()->InitialResponseSuccess()) {
    MetaGame().ShowNext("WGLeaguesLoadingPopup");
    return CloseWindow();
  }
  // Holds no pointer to the window or the event, and looks the event up when the message is
  // closed, because either may be gone by then.
  WGMessagePopup::TellOffline([] {
    if (ClubClashEvent* const clash = ClubClashEvent::Instance) {
      clash->ShowWindow(false);
      clash->OnMyEventPopupClosed();
    }
  });
  window().StepAside();
}

// ---- waiting ----

void ClubClashEventWindow::DisplayInBetweenState() {
  CleanUI();
  view_ = View::InBetween;
  const Json& opponent = ClubClashEvent::Instance->opponentData;
  const auto club = MyClub();
  // A known opponent means that the match was played and the result is due; a club without one is
  // still waiting to be paired. A player without a club has neither to wait for, and the window
  // closes below.
  primaryWindowText->SetText(
      !club || opponent.IsObject()
          ? Localization::Localize("crown_clash_complete",
                                   "Event Complete! Your reward will be available soon!")
          : Localization::Localize("crown_clash_findClub",
                                   "Please wait while we find a match for your Club!"));
  playerContributionText->SetText("");
  if (!club) return CloseWindow();
  // Here the button only closes the window; it does not go through LoadGameplayScene.
  OfferToPlay({this, [this](bool) { CloseWindow(); }});
  playerClubImage->SetSprite(Badge(club->AvatarId));
  opposingClubImage->SetSprite(opponent.Has("avatar") ? Badge(opponent["avatar"].Int())
                                                      : missingOpponentClubImage);
}

// ---- the result ----

void ClubClashEventWindow::DisplayCrownClashResult() {
  // A copy, because looking up a currency with [] adds a 0 for one that is missing, which the
  // event's own map must not get from here.
  ClubClashEvent::Earnings earned = ClubClashEvent::Instance->getRewardEarnings();
  const int coins = earned[GameEventRewardType::Coins];
  const int golden = earned[GameEventRewardType::GoldenCurrency];
  CleanUI();
  view_ = View::Result;
  DisplayClubValues();
  DisplayContribution();
  // No prize at all is how a defeat is told. Its button leads to CollectReward as well, so that
  // the event marks the result as settled and does not show it again.
  if (coins < 1 && golden < 1) {
    primaryWindowText->SetText(Localization::Localize("your_club_lost", "Your Club Lost."));
    return OfferSecondary(ContestText::Continue(), {this, &ClubClashEventWindow::CollectReward});
  }
  rewardText->SetText(AmountText(coins));
  rewardGoldenCurrencyText->SetText(AmountText(golden));
  ShowVictory(Localization::Localize("your_club_won_upper", "YOUR CLUB WON!"),
              {this, &ClubClashEventWindow::CollectReward});
}

void ClubClashEventWindow::CollectReward(bool) {
  constexpr float kGoldenDelay = 1.1f;  // seconds
  // A second click ends here. The flag also keeps ShowDueView from changing the view from now on.
  if (std::exchange(collected_, true)) return;
  LockButtons();
  // The amounts come from what was really paid; if the event is gone, nothing was, and the window
  // just closes.
  ClubClashEvent::Earnings paid = ClubClashEvent::Instance
                                      ? ClubClashEvent::Instance->CollectReward()
                                      : ClubClashEvent::Earnings();
  const int coins = paid[GameEventRewardType::Coins];
  const int golden = paid[GameEventRewardType::GoldenCurrency];
  // Has to be set before the first flight starts, because each one counts down at its end and the
  // last closes the window. With 100 coins and no golden currency it is 1, with both it is 2.
  counting_ = (coins > 0) + (golden > 0);
  if (counting_ == 0) return CloseWindow();
  window().Hold(true);  // until they have flown
  const Action counted(this, [this] {
    if (--counting_ == 0) CloseWindow();
  });
  if (coins > 0) coinCollector->PlayGain(coins, counted, rewardBox);
  if (golden < 1) return;
  const Action play(this, [this, golden, counted] {
    goldenCollector->PlayGain(golden, counted, rewardGoldenCurrencyText->object()->parent());
  });
  // The golden currency starts later than the coins, and waits just as long when there are no
  // coins.
  After(kGoldenDelay, "golden", play);
}

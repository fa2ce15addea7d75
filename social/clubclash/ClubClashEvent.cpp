/*
 * Keeps the state of one club match: the crowns the player earned, the opponent, the status and
 * the prize. Each set of event data from the server goes through ParseEventData, which renews all
 * of these. Crowns go the other way through PutData and are sent again while the server has not
 * counted them. A prize is stored on the device until CollectReward pays it, and a paid mark with
 * the event's id keeps it from being taken a second time. Init has to come first, and ResetData
 * makes the next Init possible.
 */
#include "social/clubclash/ClubClashEvent.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/CompanyDevices.h"
#include "common/Localization.h"
#include "common/MetricSystem.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/RunResult.h"
#include "social/clubclash/ClubClashEventWindow.h"
#include "social/clubclash/EventListItemContentCCCvC.h"
#include "social/clubs/LeaguesManager.h"
#include "social/contests/ContestText.h"
#include "social/identity/AvatarConfig.h"

using KVQ::Social::Leagues::LeaguesManager;
using enum GameEventRewardType;
DESCRIBE(ClubClashEvent, WGEventHandler) {}
static const LiveEvent<ClubClashEvent> clash(kAllGames.Except(GameId::Saywheel),
                                             {.type = ClubClashEvent::kType,
                                              .trackingName = "Club Clash Event",
                                              .picture = "social/clubclash/shields",
                                              .color = "#3f7fd0",
                                              .row = EventRow<EventListItemContentCCCvC>,
                                              .isContest = true});

// The key is the one crowns_ is built with in the class; the two have to change together.
static const JoinedSetting crownsOfBoth("ccCrowns", ReportedPoints::Join);
static constexpr std::string_view kReward = "ccRewardData", kPrompted = "lastCrownClashPrompt";
static constexpr std::string_view kPaid = "ccPaidEvent";  // the server goes on naming the reward

// ---- the run ----

void ClubClashEvent::Init(const EventRecord& record) {
  // A second call changes nothing until ResetData has cleared hasInit. The order below matters:
  // crowns_ must have begun before ParseEventData gives it the server's count, and a stored prize
  // is fetched before the new data can drop or replace it.
  if (hasInit) return;
  WGEventHandler::Init(record);
  crowns_.Begin(*record);
  CheckData();
  ParseEventData();
  hasInit = true;
  // Starting inside a level counts as having entered it, since EventCompleted treats a running
  // event in a level it has not entered as completed.
  hasInitLevel = SceneDictator::IsInGameScene();
  SendPendingCrowns();
  Every(30, "pending", {this, &ClubClashEvent::SendPendingCrowns});
}

void ClubClashEvent::CheckData() {
  if (!Prefs::HasKey(kReward)) return;
  const Json kept = Prefs::GetJson(kReward);
  // A prize stored for another event is thrown away, as is one without an id, which reads as -1.
  // ResetData clears hasInit here, but Init sets it again afterwards.
  if (kept["id"].Int(-1) != myEvent->id) return ResetData();
  rewardData = kept;
  ParseRewardEarnings();
}

// Leaves the paid mark kPaid in place, so that a reward the server still names after payment is
// recognised.
void ClubClashEvent::ResetData() {
  CKeystash::DeleteKey(kPrompted);
  Prefs::DeleteKey(kReward);
  hasInit = false;
  rewardEarnings.clear();
}

// A club that was joined or left brings another match.
void ClubClashEvent::OnProfileUpdated() {
  GameEventsManager::Instance()->CheckAndRequestServerEvents();
}

// The order decides. Who may not take part is done with it, but a prize not yet collected keeps
// the event alive whatever its status. After the end a player without a club has nothing to wait
// for, while a member still waits for the result; in the expire interval that holds only while the
// status is kRewarding.
bool ClubClashEvent::EventCompleted() {
  if (MetaGame().PlayerLevel() < unlockLevel || App::Player()->isHacker) return true;
  if (hasRewardData()) return false;
  if (curStatus == kRewarded || !hasParsedEventData) return true;
  const bool over = IsEventExpired();
  if (over && !LeaguesManager::IsAvailableAndInGuild()) return true;
  if (myEvent->inExpireInterval) return curStatus != kRewarding;
  return !over && SceneDictator::IsInGameScene() && !hasInitLevel;
}

// ---- what the server says ----

static void ReadTable(const Json& block, PrizeTable& table) {
  // No block leaves the table as it is, at first the one built into the class. A block replaces it
  // as a whole: the base row first, then the thresholds, with no old rows mixed in.
  if (block.IsNull()) return;
  table = {};
  if (block.Has("base_reward"))
    table.rows.push_back({std::string(PrizeTable::kBase), block["base_reward"].Int()});
  table.Append(block["crown_threshold_rewards"]);
}

// One that is absent stays as it was; one that is no number is 0.
static int ReadCount(const Json& from, std::string_view key, int before, std::string_view name) {
  // With 7 before, an absent key gives 7, "12" gives 12 and "abc" gives 0.
  int count = from.Has(key) ? 0 : before;
  if (!FromText(from[key].Text(), count)) Log::Warning("unable to parse Crown Clash ", name);
  return count;
}

void ClubClashEvent::ParseEventData() {
  const Json data = myEvent->eventData;
  if (CompanyDevices::CompanyDevice()) Log::Info(data.WritePretty());
  hasParsedEventData = true;
  const EventData economy = EventData::Economy(*myEvent);
  if (!economy) Log::Warning("no Crown Clash econ values found");
  ReadTable(economy["coins"].json(), eventRewards);
  ReadTable(economy["golden"].json(), eventRewardsGoldenCurrency);
  // The fallback is what the server had counted so far: with a total of 50 and 8 pending it is 42,
  // so data without this key changes nothing.
  crowns_.ServerCounts(
      ReadCount(data, "membership_crowns", crowns_.total() - crowns_.pending(), "Member Crowns"));
  ParseMatchData(data["match"]);
  // A prize held while the event still runs is dropped. This has to come before the reward is read
  // below, or it would wipe out the one just received.
  if (!IsEventExpired()) {  // though a clock that was ahead may have said so
    rewardData = nullptr;
    for (const std::string_view key : {kReward, kPaid}) Prefs::DeleteKey(key);
  }
  if (data["reward"].IsObject()) ParseRewards(data["reward"]);
}

void ClubClashEvent::ParseMatchData(const Json& match) {
  // No match means no opponent and a status back at kCreated, which the window shows to a club
  // member as waiting for one.
  if (match.IsNull()) {
    opponentData = nullptr;
    curStatus = kCreated;
    _clubCapacity = _clubCrowns = 0;
    return;
  }
  // Anything the match leaves out, the opponent included, keeps its last value.
  curStatus = match["status"].Text(curStatus);
  _clubCapacity = ReadCount(match, "capacity", _clubCapacity, "Club Capacity");
  _clubCrowns = ReadCount(match, "crowns", _clubCrowns, "Club Crowns");
  if (match["opponent"].IsObject())
    opponentData = match["opponent"];
  else
    Log::Warning("no Opponent Data found in Crown Clash Club Match Data");
}

// ---- crowns ----

bool ClubClashEvent::CanEngageWithEvent() {
  return MetaGame().PlayerLevel() >= unlockLevel && !App::Player()->isHacker && !IsEventExpired() &&
         hasParsedEventData;
}

void ClubClashEvent::OnAppleAwarded(int apples) {
  if (apples == 0 || !CanEngageWithEvent()) return;
  PutData(apples);
  UpdateProgress();
}

// Adds to the count and reports it. With 0 it adds nothing but still sends a report, which serves
// to repeat pending crowns and to get an answer from the server.
void ClubClashEvent::PutData(int crowns) {
  crowns_.Add(crowns);
  GameEventsManager::Instance()->PutUpdate(myEvent->id, crowns_.Report("crowns"));
}

void ClubClashEvent::SendPendingCrowns() {
  if (crowns_.pending() != 0 && CanEngageWithEvent()) PutData(0);
}

std::string ClubClashEvent::CountText(int64_t count) {
  return count < 1000 ? ToText(count) : MetricSystem::Abbreviate(count);
}

void ClubClashEvent::AppendLevelCompleteData(Json& data) {
  data.Set("CC League Points Total", membershipCrowns());
  if (LeaguesManager::IsAvailableAndInGuild()) data.Set("CC Clubs League Points", clubCrowns());
}

// ---- the prize ----

int ClubClashEvent::baseRewardCoins() const {
  return eventRewards.AmountAt(PrizeTable::kBase);
}

int ClubClashEvent::baseRewardGoldenCurrency() const {
  return eventRewardsGoldenCurrency.AmountAt(PrizeTable::kBase);
}

void ClubClashEvent::ParseRewards(const Json& record) {
  // The server may repeat a reward after it was paid; the mark set in CollectReward stops it here.
  if (CKeystash::GetInt(kPaid, -1) == myEvent->id) return;
  rewardData = record;
  Prefs::SetJson(kReward, record);
  ParseRewardEarnings();
}

// A currency the reward does not name gets no entry and so reads as 0. One that is named without a
// usable number falls back to the base amount.
void ClubClashEvent::ParseRewardEarnings() {
  const Json& reward = rewardData["reward"];
  rewardEarnings.clear();
  if (reward.Has("coins")) rewardEarnings[Coins] = reward["coins"].Int(baseRewardCoins());
  if (reward.Has("golden"))
    rewardEarnings[GoldenCurrency] = reward["golden"].Int(baseRewardGoldenCurrency());
}

WonPrize ClubClashEvent::Owes() {
  WonPrize prize{.source = "Club Clash Event", .once = RunResult::Once(run)};
  if (!hasRewardData()) return prize;
  prize.Add("credits", rewardEarnings[Coins]);
  prize.Add("golden_plain", rewardEarnings[GoldenCurrency]);
  return RunResult::StillDue(prize);
}

// The order is strict. The earnings are copied because ResetData clears them, and Owes must run
// while rewardData is there, or it returns an empty prize. Clearing rewardData makes a second call
// return nothing, and the paid mark is set before the payment. The player is saved once the prize
// is in.
ClubClashEvent::Earnings ClubClashEvent::CollectReward() {
  if (!hasRewardData()) return {};
  const Earnings paid = rewardEarnings;
  const WonPrize prize = Owes();
  rewardData = nullptr;
  CKeystash::SetInt(kPaid, myEvent->id);
  Winnings::Pay(prize);
  ReportRewarded();
  App::Player()->SaveState();
  ResetData();
  ShowProgress();
  return paid;
}

// ---- its window and row ----

void ClubClashEvent::CheckRewardedPopup() {
  if (SceneDictator::IsInGameScene() && hasRewardData() && curStatus == kRewarded)
    ShowWindow(false);
}

void ClubClashEvent::OnGameSceneInit() {
  if (!hasInit) return;
  // Comes before the test below, which fails once the event has expired, and that is when a prize
  // is waiting.
  CheckRewardedPopup();
  if (!CanEngageWithEvent()) return;
  hasInitLevel = true;
  // Opens by itself only while kPrompted does not name this event. The mark is set by the window
  // when it shows the match, not here.
  if (SceneDictator::IsInGameScene() && curStatus == kCreated &&
      CKeystash::GetInt(kPrompted) != myEvent->id && IsItsDay())
    ShowWindow(false);
}

void ClubClashEvent::SetPrompted() const {
  CKeystash::SetInt(kPrompted, myEvent->id);
}

void ClubClashEvent::ShowWindow(bool fromGameButton) {
  if (auto* const window = MetaGame().ShowPanelryMonolith<ClubClashEventWindow>())
    window->SetUpWindow(fromGameButton);
}

void ClubClashEvent::DrawFallbackImages() {
  if (fallbackMyClubImageIndex >= 0) return;
  const int count = LeaguesManager::guildAvatarHandler().AvatarSpritesCount();
  // Needs at least two badges. With 5 badges and 4 drawn first, the second is 4 + 1 + (0 to 3), so
  // 5 to 8, which modulo 5 gives 0 to 3 and misses the 4.
  fallbackMyClubImageIndex = Random().Below(count);
  // Never the same: nobody clashes with himself.
  fallbackOtherClub = (fallbackMyClubImageIndex + 1 + Random().Below(count - 1)) % count;
}

std::string ClubClashEvent::GetEventDisplayName() {
  return Localization::Localize("club_clash_upper", "CLUB CLASH");
}

std::optional<EventProgress> ClubClashEvent::GetRowBar() {
  const int crowns = LeaguesManager::IsAvailableAndInGuild() ? clubCrowns() : 0;
  return EventProgress{ShareOfBar(crowns, opponentData["crowns"].Int()), ""};
}

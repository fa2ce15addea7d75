/*
 * Runs the letter bank: letters of accepted words go to the club's bank, and three gifts are taken
 * in order as the club's total grows. Init loads the stored run and lays the server's data over
 * it. Banked words are saved at once and reported at intervals, and the server's rankings settle
 * which letters it has counted. Gifts are paid through GetCollectableRewards, or listed by Owes
 * and marked by MarkEventRewarded. The state lives in the static run_, so much of this works
 * without an Instance.
 */
#include "social/letterbank/LetterBankEventHandler.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/SameDraw.h"
#include "app/due/Winnings.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/Tally.h"
#include "engine/data/Clock.h"
#include "engine/scene/World.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/PetCardRewards.h"
#include "net/tracking/Calculators.h"
#include "social/clubs/LeaguesManager.h"
#include "social/letterbank/LetterBankEconomy.h"
#include "social/letterbank/LetterBankEventGameplayUIController.h"
#include "social/letterbank/LetterBankEventPopup.h"
#include "social/letterbank/LetterBankViews.h"

#include <algorithm>

using KVQ::Social::Leagues::LeaguesManager;
DESCRIBE(LetterBankEventHandler, WGEventHandler) {}
static const LiveEvent<LetterBankEventHandler> bank(
    kWordGames, {.type = LetterBankEventHandler::kType,
                 .name = LocalizedText("letter_bank_upper", "LETTER BANK"),
                 .picture = "social/letterbank/jar",
                 .color = "#d9742f",
                 .row = EventRow<EventListItemContentLetterBank>,
                 .textInLevel = false});

// _CachedScore is not among these fields: Save and Load keep it apart, under kCached.
DESCRIBE(LetterBankRun) {
  Field("id", &Described::id).Mark("run");
  Field("counted", &Described::_MyServerScore).Mark("least", "0").Mark("most", "999999999");
  Field("rewarded_1", &Described::_RewardedTier1);
  Field("rewarded_2", &Described::_RewardedTier2);
  Field("rewarded_3", &Described::_RewardedTier3);
  Field("by_device", &Described::byDevice).Mark("if any");
}
static const JoinedSetting lettersOfBoth("lbe_run", [](const Json& own, const Json& other) {
  // The higher id wins as a whole, so run 42 replaces run 41. Within one run the own copy is kept,
  // and only the letters by device are joined from both.
  if (own["id"] != other["id"]) return own["id"].Int() > other["id"].Int() ? own : other;
  const Json letters = JoinedSetting::Fuller(own["by_device"], other["by_device"]);
  return letters.empty() ? own : Json(own).Set("by_device", letters);
});

LetterBankRun LetterBankEventHandler::run_;
static const ResetWith reset([] { LetterBankEventHandler::Forget(); });

static constexpr std::string_view kCached = "lbe_chd";
static constexpr std::string_view kLevelLetters = "lbe_lvl_accum";
static constexpr int kMostLetters = 999'999'999;

KVQ::Social::ProfilePtr LetterBankEventPlayer::ToProfile() const {
  const KVQ::Social::ProfilePtr profile = RankedPlayer::ToProfile();
  if (!isMe) profile->ServerId = guildMemberId;
  return profile;
}

static int MyClubId() {
  return LeaguesManager::IsAvailable() ? LeaguesManager::DAO()->MyProfile()->GuildServerId : -1;
}

static bool PlayingPack() {
  return BehaviorHooks::Get().playingCategoryPack();
}

static int Letters(const Json& count) {
  // Bounds whatever was sent or stored. Two such counts still add up within an int: twice
  // 999,999,999 is 1,999,999,998.
  return std::clamp(count.Int(), 0, kMostLetters);
}

static std::string RewardedKey(int tier) {
  return Concat("rewarded_", tier);
}

static std::string BoxOf(int tier) {
  return Concat("letter_bank_", tier);
}

// ---- the run ----

void LetterBankEventHandler::Init(const EventRecord& record) {
  // Load has to come before UpdateData, because it clears run_ and the tiers and would wipe out
  // what the server sent.
  WGEventHandler::Init(record);
  Load(*record);
  UpdateData();
  // What a kill has left, or another device has banked.
  if (run_._CachedScore > 0 && EligibleForEvent() && !IsEventExpired()) UpdateStatus();
}

void LetterBankEventHandler::Forget() {
  run_ = {};
  for (int tier = 1; tier <= kTiers; ++tier) LetterBankEconomy::Tier(tier).reset();
}

void LetterBankEventHandler::Load(const RunId& run) {
  Forget();
  if (run_.LoadFor(run)) {
    // The stored rest and the tallies may disagree, and the larger rest counts: with 120 in the
    // tallies, 100 counted by the server and 15 under kCached, 20 are still outstanding.
    const int notCounted = Tally::Left(run_.byDevice) - run_._MyServerScore;
    run_._CachedScore = std::max(Letters(Prefs::GetInt(kCached)), notCounted);
    return;
  }
  // Another run has begun, and GiftOf must not hand out gifts that were drawn for the former one.
  for (int tier = 1; tier <= kTiers; ++tier) Winnings::KeepDrawn(BoxOf(tier), {});
  Save();
}

void LetterBankEventHandler::Save() {
  run_._CachedScore < 1 ? Prefs::DeleteKey(kCached) : Prefs::SetInt(kCached, run_._CachedScore);
  run_.SaveToJSON();
}

bool LetterBankEventHandler::EventCompleted() {
  return App::Player()->isHacker || OpenTier() == 0;
}

// ---- what the server says ----

void LetterBankEventHandler::OnDataUpdated(const EventRecord&) {
  // The data come first, so those who hear the notification read the new figures.
  UpdateData();
  NotificationCenter::DefaultCenter()->PostNotification(this, kDataUpdated);
}

// One that is absent stays as it was; one that is unreadable is 0, or false.
static void Take(const Json& from, std::string_view key, int& value) {
  if (from.Has(key)) value = Letters(from[key]);
}
static void Take(const Json& from, std::string_view key, bool& value) {
  if (from.Has(key)) value = from[key].Bool();
}

void LetterBankEventHandler::UpdateData() {
  const Json data = myEvent->eventData;
  if (data.IsNull()) return;
  run_.lastKnownGuildId = MyClubId();
  run_._EventEndTime = myEvent->timeEnd;
  Take(data, "eligible", run_._EligibleForEvent);
  // For a player who may not take part, the remaining figures stay as they were.
  if (!run_._EligibleForEvent) return;

  if (data.Has("reward_req")) ReadRequirements(data["reward_req"]);
  // Both start from the server's figure and then part: OnValidWordSubmitted adds to
  // _CurrentBankValue alone. With 495 from the server and 10 new letters, the first reads 505
  // while the total stays at 495 until the server has counted them.
  Take(data, "club_total", run_._CurrentBankValue);
  Take(data, "club_total", run_._TotalClubBank);
  // Marks only go from false to true here, and WasTakenElsewhere runs just for one that this
  // device did not have yet.
  for (int tier = 1; tier <= kTiers; ++tier)  // a report may have been lost: what is paid stays so
    if (data["progress"][RewardedKey(tier)].Bool() && !std::exchange(run_.rewarded(tier), true))
      WasTakenElsewhere();
  if (data.Has("rankings")) ReadRankings(data["rankings"]);
  Save();

  const EventData economy = EventData::Economy(*myEvent);
  Take(economy.json(), "ptcps_req", run_._ParticipantsRequirement);
  for (int tier = 1; tier <= kTiers; ++tier)
    if (const EventData block = economy["rew"][Concat("t_", tier)])
      LetterBankEconomy::Tier(tier).emplace(tier, block.json());

  // Stands last because DueTier needs the marks, totals and tiers read above. The report goes out
  // only in the expire interval, with no gift due and no earlier report made or waiting.
  const bool told = myEvent->IsRewarded() || GameEventsManager::reportWaits(myEvent->id);
  if (myEvent->inExpireInterval && DueTier() == 0 && !told) ReportRewarded();
}

void LetterBankEventHandler::ReadRequirements(const Json& block) {
  constexpr size_t kLongestLog = 20'000;
  // Checked before appending, so the log may pass the limit by one entry before it starts over.
  if (run_.log.size() > kLongestLog) run_.log = LetterBankRun().log;
  const auto club = LeaguesManager::DAO() ? LeaguesManager::DAO()->MyGuild() : nullptr;
  run_.log +=
      Format("[{0}]\n\tPlayer id: {1}\n\tClub Level: {2}\n\treward_req: {3}\n", Clock::utcNow(),
             App::Player()->id, club ? club->guildLevel : 0, block.WritePretty());
  Take(block, "members", run_._MembersRequirement);
  for (int tier = 1; tier <= kTiers; ++tier)
    Take(block, Concat("tier_", tier), run_.required(tier));
  Take(block, "total", run_._TotalRequiredPoints);
  Take(block, "eligible", run_._EligibleForRewards);
}

void LetterBankEventHandler::ReadRankings(const Json& rankings) {
  run_._EventPlayers.clear();
  for (const Json& entry : rankings) {
    LetterBankEventPlayer& player = run_._EventPlayers.emplace_back();
    player.Read(entry, "bank");
    player.guildMemberId = entry["id"].Int(-1);
    if (!player.isMe) continue;
    myRank_ = static_cast<int>(run_._EventPlayers.size()) - 1;
    const int counted = Letters(entry["bank"]);
    // MyScore() is read before either field changes. Letters the server has counted are taken off:
    // a score of 130 with 120 counted leaves 10 outstanding, and a count above the score leaves 0.
    run_._CachedScore = std::max(MyScore() - counted, 0);
    run_._MyServerScore = counted;
  }
  std::ranges::stable_sort(run_._EventPlayers, std::greater(), &RankedPlayer::score);
}

void LetterBankEventHandler::OnProfileUpdated() {
  GameEventsManager::Instance()->CheckAndRequestServerEvents();
  CheckTemporaryEventEligibility();
}

// Until the server has had its say about a club that was joined or left.
void LetterBankEventHandler::CheckTemporaryEventEligibility() {
  constexpr int kLeastLevel = 50;
  // The stored id is set when the server's data arrive, so it can still name the former club here.
  // Joining from none makes the player eligible from level 50 on; below that the flag stays as it
  // is. Going from club 12 to 15, or leaving 12, takes eligibility away.
  const int before = run_.lastKnownGuildId, now = MyClubId();
  if (before == -1 && now != -1 && MetaGame().PlayerLevel() >= kLeastLevel)
    run_._EligibleForEvent = true;
  else if (before != -1 && now != before)
    run_._EligibleForEvent = false;
}

// ---- banking ----

// Until the clubs' first answer, only the stored id tells a member from the others.
bool LetterBankEventHandler::InClub() {
  return LeaguesManager::DAO() && LeaguesManager::DAO()->Pref_GuildId() >= 0;
}

bool LetterBankEventHandler::IsBanking() {
  return !PlayingPack() && EligibleForEvent() && InClub();
}

bool LetterBankEventHandler::ShouldShowInDailyChallenge(bool dailyChallengeState) {
  return !dailyChallengeState && !PlayingPack();
}

void LetterBankEventHandler::OnValidWordSubmitted(Word word) {
  constexpr double kSecondsBetweenReports = 60;
  if (!IsBanking() || IsEventExpired()) return;
  const int length = static_cast<int>(LetterCount(word)), letters = length * hack_multiplier;
  AggregateEventCalculator(kLevelLetters).Calculate(letters);
  run_._CurrentBankValue += letters;
  // This rest and the device's tally are what Load compares after a restart, hence the Save on
  // every word.
  run_._CachedScore += letters;
  Tally::Add(run_.byDevice, letters);
  Save();
  if (auto* const counter = LetterBankEventGameplayUIController::Instance())
    counter->UpdateCurrency(MyScore() - length, MyScore());
  // Words alone cause at most one report a minute; letters in between go out with a later one or
  // at the end of the level.
  if (Time::now() - lastWordUpdateTime > kSecondsBetweenReports) {
    UpdateStatus();
    lastWordUpdateTime = Time::now();
  }
  UpdateProgress();
}

void LetterBankEventHandler::OnLevelComplete(int) {
  if (!IsBanking()) return;
  TryShowCollectableRewards();
  UpdateStatus();
}

void LetterBankEventHandler::UpdateStatus() {
  // The full score and all marks are sent, not the increase, so a later report makes good one that
  // was lost.
  Json report = Json().Set("bank", MyScore());
  for (int tier = 1; tier <= kTiers; ++tier) report.Set(RewardedKey(tier), Rewarded(tier));
  UpdateToServer(report);
}

void LetterBankEventHandler::UpdateToServer(const Json& data) {
  if (Instance) GameEventsManager::Instance()->PutUpdate(Instance->myEvent->id, data);
}

void LetterBankEventHandler::AppendLevelCompleteData(Json& data) {
  AggregateEventCalculator levelLettersAggregate(kLevelLetters);
  data.Set("Letters Collected", levelLettersAggregate.Aggregate());
  // Emptied after reading, so the next level counts from zero.
  levelLettersAggregate.Flush();
}

void LetterBankEventHandler::AppendLeaguesRolloverData(Json& data) {
  // Here it is the club's bank, under the same key that the level report uses for one level's
  // letters.
  data.Set("Letters Collected", CurrentBankValue());
}

// ---- gifts ----

int LetterBankEventHandler::OpenTier() {
  // The lowest tier not yet rewarded comes first, so a later gift waits for the earlier ones.
  for (int tier = 1; tier <= kTiers; ++tier)
    if (!Rewarded(tier)) return tier;
  return 0;
}

bool LetterBankEventHandler::IsDue(int tier) {
  // The last condition also matters to GiftOf, which takes the tier's economy without checking
  // that it has arrived.
  return EligibleForEvent() && EligibleForRewards() && !Rewarded(tier) &&
         TotalClubBank() >= RequiredPoints(tier) && LetterBankEconomy::Tier(tier);
}

int LetterBankEventHandler::DueTier() {
  const int tier = OpenTier();
  return tier != 0 && IsDue(tier) ? tier : 0;
}

Gift LetterBankEventHandler::GiftOf(int tier) {
  // A gift is drawn once and then kept, so asking again yields the same one.
  if (const Json drawn = Winnings::Drawn(BoxOf(tier)); !drawn.IsNull()) return DecodeGift(drawn);
  const SameDraw draw(Concat(BoxOf(tier), " ", EventEndTime()));
  const Gift gift = LetterBankEconomy::Tier(tier)->RollRewards();
  Winnings::KeepDrawn(BoxOf(tier), EncodeGift(gift));  // also that it is empty
  return gift;
}

static std::string TierSource(int tier) {
  return Concat("Letter Bank Tier ", tier);
}

WonPrize LetterBankEventHandler::Owes() {
  WonPrize prize{.source = TierSource(DueTier())};
  // Each tier gets a step with its own once key, empty where nothing is due. IsDue is asked for
  // each tier, so several gifts can be owed at once, while DueTier names only the first open one.
  // Nothing is marked here; MarkEventRewarded uses the same test for that.
  for (int tier = 1; tier <= kTiers; ++tier) {
    WonPrize step{.once = OnceInRun(tier)};
    if (IsDue(tier)) AddGift(step, GiftOf(tier));
    prize.AddStep(step);
  }
  return prize;
}

void LetterBankEventHandler::MarkEventRewarded() {
  for (int tier = 1; tier <= kTiers; ++tier)
    if (IsDue(tier)) run_.rewarded(tier) = true;
  Save();
}

Gift LetterBankEventHandler::GetCollectableRewards() {
  const int tier = DueTier();
  if (tier == 0) return {};
  const Gift rewards = GiftOf(tier);
  // Tier and gift are taken before this call, because it marks the tier and DueTier would then
  // look at the next. The mark is saved before the payment, so a break in between does not lead to
  // a second one.
  CollectedTierReward();
  const Ledger::Once once(Instance ? Instance->OnceInRun(tier) : "");
  AddRewardsToPlayer(rewards, TierSource(tier));
  if (Instance) Instance->ShowProgress();
  return rewards;
}

void LetterBankEventHandler::CollectedTierReward() {
  if (const int tier = OpenTier()) {
    run_.rewarded(tier) = true;
    Save();
    // The mark is kept even without an Instance; only the report needs the event's id.
    if (Instance)
      GameEventsManager::Instance()->Report(Instance->myEvent->id,
                                            Json().Set(RewardedKey(tier), true));
  }
  UpdateStatus();
}

void LetterBankEventHandler::AddRewardsToPlayer(const Gift& rewards, std::string_view source) {
  // Cards need this object; in a game without it they are passed over and the rest is still given.
  const PetCardRewards* const pets = PetCardRewards::OfThisGame();
  for (const GiftReward& reward : rewards) {
    if (reward.Amount == 0) continue;
    if (reward.Type != GiftRewardType::COLLECTABLE_CARD)
      Rewards::Give(RewardName(reward.Type), reward.Amount, {source});
    else if (pets)
      pets->RewardPetCards(reward.Amount.ToInt(), reward.SubType_PetCard, source, {});
  }
}

// ---- its window and row ----

LetterBankEventPopup* LetterBankEventHandler::TryShowPopup() {
  return MetaGame().ShowPanelryMonolith<LetterBankEventPopup>();
}

void LetterBankEventHandler::TryShowCollectableRewards(bool) {
  if (RewardsAvailable()) TryShowPopup();
}

void LetterBankEventHandler::OnGameButtonPressed(bool) {
  if (LetterBankEventPopup* const popup = TryShowPopup()) popup->ShowGameplayVersion();
}

// The bar runs to the third tier's requirement, so the first two tiers are points along the way.
std::optional<EventProgress> LetterBankEventHandler::GetRowBar() {
  return EventProgress::Of(CurrentBankValue(), Tier3RequiredPoints());
}

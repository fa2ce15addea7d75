/*
 * Turns the server's tournament block into the running standings and, at most once per result,
 * into a stored record of the last tournament. That record is then paid, shown in the results
 * popup and deleted when the player has collected. Payment is written down before the popup opens,
 * so a result that was paid but not yet seen can be shown again without paying. Start-up steps,
 * the news step and the debug results share the single last result, which a newer one may replace
 * only when it is paid or cannot be paid.
 */
#include "social/tournaments/TournamentsManager.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/Deeds.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/KVQDateTime.h"
#include "common/Localization.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "events/frame/kit/RunResult.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "social/clubs/LeaguesDataController.h"
#include "social/contests/ContestStyle.h"
#include "social/tournaments/TournamentCards.h"
#include "social/tournaments/TournamentsEconomy.h"
#include "social/tournaments/TournamentsPopup.h"
#include "social/tournaments/TournamentsResultsPopup.h"
#include "ui/windows/StartPopups.h"
#include "ui/windows/WGWindowManager.h"

using KVQ::Social::Leagues::LeaguesDataController;

bool& TournamentsManager::IsEnabled = PerWorld(false);
DESCRIBE(TournamentsManager, Component) {}
static const SceneManager<TournamentsManager> manager(kAllGames, "TournamentsManager",
                                                      SceneType::Bootstrap, 72);

// The instance is tested because InitKestrelSingleton destroys the object in games without
// tournaments.
static const Step news(kAllGames, LeaguesDataController::TournamentInfoArrived(), 0,
                       [](const Json& block) {
                         if (TournamentsManager* const tournaments = TournamentsManager::Instance())
                           tournaments->OnTournamentDataResponse(block);
                       });
static const StartPopup results(kAllGames, 35, [](Arrival&) {
  if (TournamentsManager* const tournaments = TournamentsManager::Instance())
    tournaments->ShowTournamentResults();
});
// Opens the standings by itself only for a player who has scored and never seen them. The popup
// calls SetKnown when it fills, which keeps this from happening again.
static const StartRequest introduction(
    kAllGames, 55,
    [](Arrival&) {
      const TournamentInfo* const running = TournamentsManager::Running();
      if (running && running->myScore > 0 && !TournamentsManager::IsKnown())
        MetaGame().ShowPanelryMonolith<TournamentsPopup>();
    },
    StartPopups::InLobby());
static const Step facts(kAllGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  if (const TournamentInfo* const running = TournamentsManager::Running())
    facts.Set("Current Tournament Rank", running->myRank + 1)
        .Set("Current Tournament Tier", TournamentsEconomy::NameOfTier(running->tierIndex));
});

// What tells the last result that was taken from the next. It outlives the record.
static constexpr std::string_view kTaken = "lst_tnmt_taken";

// Who plays takes part without asking for it: he has seen the standings once before he is told of a
// place that won him nothing.
static constexpr std::string_view kKnown = "tnmt_known";

bool TournamentsManager::IsKnown() {
  return Prefs::GetInt(kKnown);
}

void TournamentsManager::SetKnown() {
  Prefs::SetInt(kKnown, 1);
}

void TournamentsManager::InitKestrelSingleton() {
  MetaGame().supportsTournaments() ? object()->Survive() : object()->Destroy();
}

// The pointer leads into CurrentTournamentInfo, which the next server answer resets. Whoever needs
// it longer has to copy it.
const TournamentInfo* TournamentsManager::Running() {
  const TournamentsManager* const manager = Instance();
  return manager && manager->CurrentTournamentInfo ? &*manager->CurrentTournamentInfo : nullptr;
}

// ---- what the server says ----

// The server counts tiers and ranks from 1.
static std::optional<int> IndexOf(const Json& value) {
  // INT32_MIN stands for a missing number. A 0 from the server becomes -1, which counts as present
  // and is left to the later range checks.
  const int number = value.Int(INT32_MIN);
  return number == INT32_MIN ? std::nullopt : std::optional(number - 1);
}

void TournamentsManager::OnTournamentDataResponse(const Json& block) {
  // A block that does not say leaves the switch as it was.
  IsEnabled = block["enabled"].Bool(IsEnabled);
  // Cleared before anything is read, so an answer without a tier, or without the player's own row,
  // leaves no running tournament.
  CurrentTournamentInfo.reset();
  const std::optional<int> tier = IndexOf(block["tier_priority"]);
  if (!IsEnabled || !tier) return;

  TournamentInfo info{.tierIndex = *tier, .endTime = KVQDateTime::Parse(block["ends_at"].Text())};
  int position = -1;
  for (const Json& entry : block["rankings"]) {
    // Counted before the entry is checked, so an unreadable entry still takes up its place. If the
    // first of three is bad and the third is the player, his rank index is 2 although the list
    // holds two players.
    ++position;
    if (!entry.IsObject()) {
      Log::Error("Error parsing Tournaments members:\n", block.WritePretty());
      continue;
    }
    TournamentPlayer& player = info.tournamentPlayers.emplace_back();
    player.Read(entry, "score");
    if (!player.isMe) continue;
    info.me = player;
    info.myRank = position;
    info.myScore = player.score;
  }
  // Without the player's row the last result is not looked at either, and listeners are not told.
  if (!info.me) return;
  CurrentTournamentInfo = std::move(info);
  TakeResult(block);
  OnTournamentUpdate();
}

// Lets a newer result replace one whose rank or tier is out of range, which would otherwise block
// the place forever, since CheckRanges refuses to pay it.
static bool CanBePaid(const TournamentInfo& result) {
  return TournamentsEconomy::IsRank(result.myRank) && TournamentsEconomy::IsTier(result.tierIndex);
}

// Takes over a finished tournament that the server names, if it is complete, new and not kept
// waiting by an unpaid one. While one waits, kTaken stays unchanged, so a later answer can still
// bring the newer result.
void TournamentsManager::TakeResult(const Json& block) {
  const std::optional<int> tier = IndexOf(block["last_tier_priority"]);
  const std::optional<int> rank = IndexOf(block["last_rank"]);
  int score = 0;
  if (!tier || !rank || !FromText(block["last_score"].Text(), score)) return;
  // The end of the running tournament stands in when the last one's is not given.
  const std::string ended = block["last_ends_at"].Text(block["ends_at"].Text());
  // Tier and rank go in as indexes: tier 3, rank 5 and score 120 give "2 4 120" and the end time.
  const std::string identity = Format("{0} {1} {2} {3}", *tier, *rank, score, ended);
  if (identity == Prefs::GetString(kTaken)) return;
  // One at a time: the server goes on naming the newer one.
  if (LastTournamentInfo() && !last_->paid && CanBePaid(*last_)) return;

  // Remembered apart from the record, which is deleted after collecting. Otherwise the next answer
  // with the same result would create and pay it again.
  Prefs::SetString(kTaken, identity);
  // Starts from a fresh result, so paid, cards and madeUp do not carry over from the one before.
  last_.emplace().tierIndex = *tier;
  last_->myRank = *rank;
  last_->myScore = score;
  last_->endTime = KVQDateTime::Parse(ended);
  StoreResult();
  TrackTournamentRollover();
  StartPopups::TellOnceFree({this, &TournamentsManager::TellResult});
}

// It gets the place of the standings, where he may have waited for it.
void TournamentsManager::TellResult() {
  // If nothing was shown, the standings stay open.
  if (!ShowTournamentResults()) return;
  WGWindowManager& windows = *WGWindowManager::Instance();
  if (windows.ShowingWindow<TournamentsPopup>()) windows.CloseCurrentWindow();
}

void TournamentsManager::TrackTournamentRollover() {
  const TournamentInfo* const last = LastTournamentInfo();
  if (!last) return;
  App::Tracker()->track(
      Events::TOURNAMENT_ROLLOVER,
      Json()
          .Set("Player Demoted", TournamentsEconomy::RankIndexIsDemotion(last->myRank))
          .Set("Player League Points", last->myScore)
          .Set("Player Promoted", TournamentsEconomy::RankIndexIsPromotion(last->myRank))
          .Set("Tournament Rank", last->myRank)
          .Set("Tournament Tier", TournamentsEconomy::NameOfTier(last->tierIndex)));
}

// ---- the stored result ----

DESCRIBE(TournamentCardsPaid) {
  Field("of", &Described::SubType_PetCard);
  Field("count", &Described::Amount);
}

// madeUp has no field, as StoreResult never writes a made-up result.
DESCRIBE(TournamentResult) {
  FIELDS(tierIndex, endTime);
  Field("tournamentPlayers", &Described::noPlayers);
  Field("me", &Described::noMe);
  FIELDS(myRank, myScore);
  Field("paid", &Described::paid).Mark("if any");
  Field("cards", &Described::cards).Mark("if any");
}

std::string_view TournamentResult::Key() const {
  return TournamentsManager::pp_last_tournament;
}

// Loads the stored record on first need. The test for an object keeps a missing record from
// turning into an empty result.
const TournamentInfo* TournamentsManager::LastTournamentInfo() {
  if (!last_ && Prefs::GetJson(pp_last_tournament).IsObject()) last_.emplace().LoadFromJSON();
  return last_ ? &*last_ : nullptr;
}

void TournamentsManager::StoreResult() {
  if (!last_->madeUp) last_->SaveToJSON();
}

void TournamentsManager::HandleTournamentResultsCollected() {
  // A new result may have arrived while the popup of a paid one was open. It is still unpaid and
  // has to survive the closing of that popup.
  if (LastTournamentInfo() && !last_->paid && CanBePaid(*last_)) return;  // the next one
  const Deeds::TimePasses readingIsNoDeed;
  // A made-up result leaves the stored record alone. After the reset, LastTournamentInfo loads the
  // real one again.
  if (last_ && !last_->madeUp) last_->Delete();
  last_.reset();
}

// ---- paying ----

bool TournamentsManager::CheckRanges() const {
  const auto refuse = [this](std::string_view what, int value) {
    Log::Error(Format("TournamentsManager.ShowTournamentResults() - bad {0}! {1} is not in range.",
                      what, value));
    Log::Error(Format("TournamentsManager.ShowTournamentresults() bad {0}:\n{1}", what,
                      last_->Encode().WritePretty()));
    return false;
  };
  const TournamentInfo& info = *last_;
  if (!TournamentsEconomy::IsRank(info.myRank)) return refuse("rank", info.myRank);
  return TournamentsEconomy::IsTier(info.tierIndex) || refuse("tier index", info.tierIndex);
}

bool TournamentsManager::ShowTournamentResults() {
  if (!LastTournamentInfo() || !CheckRanges()) return false;
  // A paid result that is still here was not collected yet, so it is shown again without paying.
  const bool isNews = last_->paid || Pay();
  const TournamentInfo& info = *last_;
  const TournamentsEconomy::Prize prize =
      TournamentsEconomy::PrizeOfRank(info.tierIndex, info.myRank);
  // Rank 25 wins no prize in any tier and does not move up, so it does not count as won.
  const bool won = prize.any() || TournamentsEconomy::MovesUp(info.tierIndex, info.myRank);
  // Drops the result unseen when all of it had been received before, or when it won nothing and
  // the player has never opened the standings. Made-up results are exempt from the second case.
  if (!isNews || (!won && !IsKnown() && !last_->madeUp)) {
    HandleTournamentResultsCollected();
    return false;
  }
  // The cards come from the record, where Pay put them, so they are the same when the popup is
  // shown a second time.
  if (auto* const popup = MetaGame().ShowPanelryMonolith<TournamentsResultsPopup>())
    popup->ShowResults(prize.coins, prize.gemsOrPetFood,
                       Gift(last_->cards.begin(), last_->cards.end()), info.myRank, info.tierIndex);
  TournamentCards::Provider()()->OnResultsQueued();
  return true;
}

bool TournamentsManager::Pay() {
  constexpr std::string_view kSource = tracked_reward_source;
  const TournamentsEconomy::Prize prize =
      TournamentsEconomy::PrizeOfRank(last_->tierIndex, last_->myRank);
  Player& player = *App::Player();
  // Stored before anything is given: if the game ends in between, the next start shows the result
  // but does not give the prize twice.
  last_->paid = true;
  StoreResult();
  // The end time tells tournaments apart in the ledger.
  WonPrize due{.once = Concat("tournament ", last_->endTime)};
  due.Add("credits", prize.coins);
  due.Add(ContestStyle::OfThisGame()().paysGems ? "gems_won" : "pets_food", prize.gemsOrPetFood);
  // Made-up results have no end time of their own and so share one key. Without the exception, the
  // ledger would count the second as already received.
  const bool hadSome = Ledger::Has(due.once) && !last_->madeUp;
  if (hadSome) due = RunResult::StillDue(due);
  {
    const Ledger::Once once(due.once);
    for (const auto& [type, amount] : due.things)
      Rewards::Give(type, amount, {kSource, type == "gems_won" ? "" : kSource},
                    type == "credits" ? Rewards::kFlies : Rewards::kAtOnce);
    // Cards are not among the due things, so they are given only if the ledger knew nothing of
    // this tournament.
    if (prize.cards > 0 && !hadSome) {
      const Gift won = TournamentCards::Provider()()->Give(prize.cards);
      last_->cards.assign(won.begin(), won.end());
    }
  }
  player.SaveState();
  // Stored a second time to keep the cards that were just given.
  StoreResult();
  // False only when the ledger knew this tournament, nothing is due any more and there was a prize
  // to get. A rank without a prize gives true, so a move to another tier can still be told.
  return !hadSome || !due.things.empty() || !prize.any();
}

void TournamentsManager::Hack(int bestRank, int worstRank, std::optional<int> tier) {
  last_.emplace().madeUp = true;
  last_->myRank = Random().FromTo(bestRank, worstRank);
  // Tests whether a tier was given, not its value, as 0 is the top tier.
  last_->tierIndex = tier ? *tier : Random().Below(TournamentsEconomy::kTiers);
  last_->myScore = Random().FromTo(1, 999);
  ShowTournamentResults();
}

// ---- the reminder ----

void TournamentsManager::OnPause(bool paused) {
  if (!paused || !IsEnabled || !CurrentTournamentInfo) return;
  const TournamentInfo& running = *CurrentTournamentInfo;
  // The old reminder goes first, so there are never two and none remains for a player who has
  // dropped out of the prizes, for instance from rank 20 to 21.
  LocalNotificationsPlugin::KillNotification(NotificationType::TOURNAMENTS_ENDED);
  if (!TournamentsEconomy::PrizeOfRank(running.tierIndex, running.myRank).any()) return;
  LocalNotificationsPlugin::PostNotification(
      NotificationType::TOURNAMENTS_ENDED, running.endTime,
      Localization::Localize("tournament_over_notification",
                             "Tournament Over! Collect your reward now!"),
      Json().Set("notification_type", "tournament_end"));
}

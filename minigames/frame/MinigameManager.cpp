/*
 * Carries a visit from its start to the payment of its reward. OnStart settles the game, takes
 * prices and ranks from the knobs, loads the record, opens the session and only then fetches packs
 * and loads the scene under the curtain. Wins go through CheckpointAhead, which works out the next
 * record without changing anything; KeepCheckpoint stores that early, HandleLevelComplete makes it
 * current. Ranks have to be read before the record, as the record is cut to fit them. Checkpoints
 * not yet paid stay counted in the stored record until a step at the start of the lobby turns them
 * into a prize.
 */
#include "minigames/frame/MinigameManager.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Orders.h"
#include "app/due/Winnings.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/player/PlayerProperties.h"
#include "app/player/Prefs.h"
#include "app/scenes/WGLaunchSceneManager.h"
#include "app/start/Bootstrapper.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "device/notifications/WGGenericNotificationsManager.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/sound/Music.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "minigames/frame/MinigamePacks.h"
#include "minigames/frame/MinigamesKnobsManager.h"
#include "minigames/frame/Round.h"
#include "minigames/frame/RunPurchases.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/hud/MinigamePause.h"
#include "minigames/frame/windows/MinigamesUIController.h"
#include "net/downloads/DLCManager.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"

#include <algorithm>

namespace KVQ::Minigames {

DESCRIBE(MinigameManager, Component) {
  REQUIRED(curtain, waiting, leaveButton);
}

// ---- which game ----

std::vector<std::string> MinigameManager::gameSceneNames() {
  return App::Configuration()->minigamesConfig->MiniGamesScenes();
}

// While one is being left, a link may have named the next one already.
int MinigameManager::currentMinigameIndex() {
  // An index of 0 stands for no game: index_ has it until OnStart, and until then the Bootstrapper
  // is asked.
  if (Instance() && Instance()->index_ > 0) return Instance()->index_;
  return Bootstrapper::Instance() ? Bootstrapper::Instance()->CurrentMinigame() : 0;
}

const MiniGame* MinigameManager::CurrentRow() {
  return App::Configuration()->minigamesConfig->GetMiniGameByIndex(currentMinigameIndex());
}

std::string MinigameManager::CurrentMinigameScene() {
  return CurrentRow() ? CurrentRow()->scene : "";
}

std::string MinigameManager::CurrentMinigameId() {
  return CurrentRow() ? CurrentRow()->id : "";
}

std::string MinigameManager::CurrentMinigameName() {
  return CurrentRow() ? CurrentRow()->name : "";
}

TextureRef MinigameManager::GetMainGameAdvert() {
  const std::string file = Resources::Locate(
      Format("RedirectAds/{0}.png", App::Configuration()->appConfig->gamePathName));
  return file.empty() ? nullptr : Texture::Load(file);
}

std::string MinigameManager::GetMainGameName() {
  return App::Configuration()->appConfig->gameName;
}

// ---- coming and going ----

void MinigameManager::OpenCurtain() const {
  constexpr float kSeconds = 0.2f;
  // Input passes through from the first moment of the fade, not only at its end.
  curtain->Get<FadeGroup>()->SetBlocksInput(false);
  Tween::Alpha(curtain, 0, kSeconds).InRealTime();
}

void MinigameManager::OnStart() {
  index_ = currentMinigameIndex();
  leaveButton->clicked.Add(this, [this] { HandleHomeClicked(false); });
  MinigamesUIController::Instance()->ToggleExclusivePopup.Add(
      this, &MinigameManager::ToggleExclusivePopup);
  Log::Info(Format("Loading minigame index: {0}", currentMinigameIndex()));
  // FetchPacks and LoadGame use the row without asking whether there is one, so an index without a
  // row has to end here.
  if (!CurrentRow()) return void(StartRoutine(GiveUp()));
  // The handler takes knobs that arrive during the visit, the call below it those that are there
  // already. Then the order matters: LoadCurrentPlayerData limits the record by the ranks just
  // read, and StartMinigameSession notes the level that this gives.
  MinigamesKnobsManager::OnKnobsRecieved = {this, &MinigameManager::UpdateGameplayDataFromKnobs};
  UpdateGameplayDataFromKnobs(MinigamesKnobsManager::GetKnobs());
  LoadCurrentPlayerData();
  StartMinigameSession();
  StartRoutine(LoadGame());
}

// Who comes by a link has had no button to fetch the packs. He waits no longer than he likes, and
// what is left of them comes all the same.
Routine MinigameManager::FetchPacks() {
  constexpr float kUntilItIsSaid = 0.7f, kPatience = 60;
  for (const std::string& pack : {std::string(MinigamePacks::kFramework), CurrentRow()->dlcPack}) {
    // Counted before the fetch is asked for, so that an answer coming at once would not take the
    // count below zero.
    ++packsToCome_;
    MinigamePacks::Fetch(pack, {this, [this](bool) { --packsToCome_; }});
  }
  const double begin = Time::realNow();
  while (packsToCome_ > 0 && Time::realNow() < begin + kPatience) {
    co_await NextFrame();
    // The notice appears only after 0.7 seconds, so that a quick fetch does not make it flash up.
    waiting->SetActive(Time::realNow() > begin + kUntilItIsSaid);
  }
  waiting->SetActive(false);
}

Routine MinigameManager::LoadGame() {
  co_await FetchPacks();
  // Packs still to come mean that the 60 seconds ran out. The second test is for a fetch that
  // ended without bringing the pack, since the callback counts down whatever its result.
  if (packsToCome_ > 0 || !DLCManager::IsAssetAvailable(CurrentRow()->dlcPack)) {
    co_await GiveUp();
    co_return;
  }
  // Kept because OnDestroyed finds the game's scene by this name.
  gameScene_ = CurrentMinigameScene();
  const auto load = Scenes::Load(gameScene_, LoadKind::kOverlay);
  co_await load;
  if (load->failed())
    co_await GiveUp();
  else
    OpenCurtain();
}

Routine MinigameManager::GiveUp() {
  // LoadGame opens the curtain only after a scene has loaded, so on this way it has to be opened
  // here, or it would stay over the message.
  OpenCurtain();
  MinigamesUIController::Instance()->ShowMessage(
      Localization::Localize("unavailable_upper", "UNAVAILABLE"),
      Localization::Localize("minigames_not_loaded",
                             "This game could not be loaded. Please try again."),
      {true, false}, {Localization::Localize("ok_upper", "OK"), "NULL"}, false, {});
  // Goes home only when no window or flyout is queued and no scene is loading, which leaves the
  // player time to read the message.
  co_await Until([this] { return !IsInterrupted(); });
  HandleHomeClicked(false);
}

void MinigameManager::HandleHomeClicked(bool redirectToGameplay) {
  Bootstrapper::Instance()->HandleLeaveMinigame(redirectToGameplay);
}

// By the home button or by a link, from the middle of a level or from the last window.
static const Step leaves(kWordGames, BehaviorHooks::Get().sceneWillLoad, 0, [] {
  auto* const session = MinigameManager::Instance();
  // With no current round the visit is neither added to the player's counts nor tracked.
  if (!session || !Round::Current()) return;
  session->TrackMinigameSessionEnd();
  Music::Stop(0.3f);
});

bool MinigameManager::leaving() const {
  return MetaGame().IsLoadingScene();
}

bool MinigameManager::IsInterrupted() const {
  const auto* const windows = MinigamesWindowManager::Instance();
  const auto* const flyouts = MinigamesFlyoutManager::Instance();
  // A manager that does not exist counts as one without windows.
  return leaving() || (windows && windows->HasQueuedWindows()) ||
         (flyouts && flyouts->HasQueuedWindows());
}

void MinigameManager::OnPause(bool paused) {
  if (!paused) WGGenericNotificationsManager::CancelPostAdNotification();
}

// The frame goes before the game, of which nothing may move without it.
void MinigameManager::OnDestroyed() {
  // The handler points to this object and would otherwise be called after its end.
  MinigamesKnobsManager::OnKnobsRecieved = {};
  if (const Scene* const game = Scenes::Find(gameScene_))
    for (SceneObject* const root : game->roots()) root->SetActive(false);
}

// ---- ranks and checkpoints ----

const MinigameLevelRank& MinigameManager::RankAt(int index) const {
  // The table must have at least one rank, which ReadRanks keeps up. With four ranks, index 4
  // gives the one at 3, so at the top GetNextRank returns the very same entry as GetCurrentRank;
  // CheckpointAhead relies on that.
  const auto& ranks = currentRankData.ranks;
  return ranks[std::clamp(index, 0, int(ranks.size()) - 1)];
}

int MinigameManager::GetPlayerLevelInCurrentRank() const {
  return currentPlayerLevel - GetCurrentRank().rankLevel;
}

int MinigameManager::GetNextCheckpointLevel() const {
  const std::vector<int>& checkpoints = GetCurrentRank().rankCheckpoints;
  // The first checkpoint strictly above the stored one: of 5, 10 and 15, a record at 5 gives 10,
  // and one at 15 gives 0.
  const auto next = std::ranges::upper_bound(checkpoints, currentPlayerData.checkpointLevel);
  return next == checkpoints.end() ? 0 : *next;
}

int MinigameManager::GetLevelsToNextCheckpoint() const {
  return GetNextCheckpointLevel() - currentPlayerData.checkpointLevel;
}

int MinigameManager::GetMaximumPlayerLevel() const {
  // A top rank that begins at level 40 and has its last checkpoint at 15 ends at 55.
  const MinigameLevelRank& top = currentRankData.ranks.back();
  return top.rankLevel + top.rankCheckpoints.back();
}

Decimal MinigameManager::GetCurrentHintCost() const {
  return RunPurchases::Due(RunPurchases::kHint, hintCost);
}

Decimal MinigameManager::GetCurrentContinueCost() const {
  // With the default prices and two coin continues used, 25 + 25 * 2 = 75 is the price passed on.
  return RunPurchases::Due(RunPurchases::kContinue,
                           continueCost + continueIncrement * Decimal(numCoinContinuesUsed));
}

Decimal MinigameManager::UnpaidReward() const {
  return checkpointReward * Decimal(currentPlayerData.checkpointsReached);
}

// The record after one more level, if that reaches a checkpoint.
std::optional<MinigamePlayerData> MinigameManager::CheckpointAhead() const {
  // Take a rank from level 20 with checkpoints 5 and 10, and a next rank from 30. Winning at 24
  // makes level 25, 5 within the rank: the search stops at 10, and the entry before it, 5, is the
  // checkpoint reached. Winning at 29 makes 30, which reaches 10 and also the next rank, so the
  // record moves there with checkpoint level 0.
  const int level = currentPlayerLevel + 1;
  const MinigameLevelRank &rank = GetCurrentRank(), &next = GetNextRank();
  const auto ahead = std::ranges::upper_bound(rank.rankCheckpoints, level - rank.rankLevel);
  // Either the first checkpoint is still ahead, and there is no entry before it to read, or the
  // last one passed is in the record already: with 5 stored, level 27 brings nothing new.
  if (ahead == rank.rankCheckpoints.begin() || currentPlayerData.checkpointLevel >= ahead[-1])
    return {};
  MinigamePlayerData reached = currentPlayerData;
  ++reached.checkpointsReached;
  const bool atTheTop = level >= GetMaximumPlayerLevel();
  // The addresses are compared because RankAt gives the same entry again beyond the end of the
  // table. At the top the rank index stays and only the checkpoint level returns to 0.
  const bool rises = !atTheTop && &next != &rank && next.rankLevel <= level;
  reached.checkpointLevel = atTheTop || rises ? 0 : ahead[-1];
  reached.rankIndex += rises;
  return reached;
}

void MinigameManager::KeepCheckpoint() {
  // Only the stored record changes. The one in memory stays behind, so HandleLevelComplete later
  // works out the same result and stores it again, and the checkpoint is not counted twice.
  if (const auto reached = CheckpointAhead()) Save(*reached);
}

bool MinigameManager::HandleLevelComplete() {
  // Has to come before the level is raised, as CheckpointAhead adds the won level itself.
  const std::optional<MinigamePlayerData> reached = CheckpointAhead();
  ++currentPlayerLevel;
  if (!reached) return false;

  // The bar gets its figures while the old record is still in place, so they refer to the
  // checkpoint just reached and not to the one after it.
  if (auto* const bar = MinigamesCheckpointSlider::Instance())
    bar->UpdateUI(currentPlayerLevel - 1, currentPlayerData.checkpointLevel,
                  GetLevelsToNextCheckpoint(), GetPlayerLevelInCurrentRank(),
                  GetCurrentRank().rankName);
  celebrates_ = true;
  if (currentPlayerLevel >= GetMaximumPlayerLevel())
    currentPlayerLevel = GetCurrentRank().rankLevel;  // the top rank starts over
  currentPlayerData = *reached;
  SaveCurrentPlayerData();
  MinigamesUIController* const windows = MinigamesUIController::Instance();
  // Checkpoint level 0 comes from a rise as well as from the top rank starting over; both show the
  // window for a new rank.
  reached->checkpointLevel == 0 ? windows->ShowRankup() : windows->ShowCheckpoint();
  return true;
}

bool MinigameManager::HandleLevelFailed() {
  // Level and record stay untouched: a continue goes on at the same level, while a restart loads
  // the last checkpoint.
  MinigamesUIController::Instance()->ShowContinue();
  return false;
}

static constexpr std::string_view kVideosKey = "mg_continue_videos";

int MinigameManager::VideosWatched() {
  return CKeystash::GetInt(kVideosKey);
}

void MinigameManager::SetVideosWatched(int videos) {
  CKeystash::SetInt(kVideosKey, videos);
}

void MinigameManager::HandlePauseClicked() {
  const Round* const round = Round::Current();
  if (round && round->awaitsWin()) return;
  // A game that listens to OnPauseClicked replaces the usual pause menu.
  OnPauseClicked.empty() ? MinigamePauseMenu::ToggleCurrent() : OnPauseClicked();
}

void MinigameManager::HandleCheckpointRankUpContinue() {
  // Lowered before the event, so that its listeners already find celebrates() false.
  celebrates_ = false;
  OnCheckpointRankUpContinue();
  if (auto* const bar = MinigamesCheckpointSlider::Instance()) bar->UpdateUI();
}

void MinigameManager::HandleGameRestart() {
  celebrates_ = false;
  // Levels won since the last checkpoint are lost here, as the level is worked out anew from the
  // stored record. The event comes last, when the level and the session are ready for the game.
  LoadCurrentPlayerData();
  StartMinigameSession();
  OnRestartMinigame();
}

// ---- the session ----

void MinigameManager::StartMinigameSession() {
  RunPurchases::RunLeft();
  // Needs the record to be loaded already.
  _session_startLevel = currentPlayerLevel;
  _session_adsWatched = 0;
  _session_continuePurchased = 0;
  _session_startTime = Time::realNow();
  sessionTracked_ = false;
}

void MinigameManager::TrackMinigameSessionEnd() {
  // The first call raises the flag and goes on; later ones end here until StartMinigameSession
  // lowers it.
  if (std::exchange(sessionTracked_, true)) return;
  PlayerProperties& player = *App::Player()->properties;
  ++player.MGPlaysCount;
  player.MGCoinsRewarded += UnpaidReward();
  player.MGAdsCount += _session_adsWatched;
  App::Player()->SaveState();

  // Must be read before the link is marked as consumed in the next statement, or it would be false
  // for every session.
  const bool linked = Bootstrapper::DeeplinkedWhichMinigame() == currentMinigameIndex() &&
                      !Bootstrapper::DeeplinkConsumed();
  Bootstrapper::SetDeeplinkConsumed(true);
  Json facts;
  // Both checkpoint figures count across the ranks: checkpoint 5 in a rank from level 20 is sent
  // as 25. Levels won after the last checkpoint do not show in the end figure.
  facts.Set("Mini Game Deeplink", linked)
      .Set("Mini Game Name", CurrentMinigameName())
      .Set("Current Rank", GetCurrentRank().rankName)
      .Set("Checkpoint on Start", _session_startLevel)
      .Set("Checkpoint on End", currentPlayerData.checkpointLevel + GetCurrentRank().rankLevel)
      .Set("Ads Watched", _session_adsWatched)
      .Set("Coin Continues Used", _session_continuePurchased)
      .Set("Total Time Played", float(Time::realNow() - _session_startTime))
      .Set("Reward Coins", UnpaidReward());
  // Listeners get the facts by reference and can add to them before they are sent.
  OnInjectTracking(facts);
  App::Tracker()->track(Events::WG_MINIGAME_SESSION, facts);
}

// ---- knobs ----

void MinigameManager::UpdateGameplayDataFromKnobs(const Json& allMinigamesKnobs) {
  const std::string pack = CurrentRow() ? CurrentRow()->dlcPack : "";
  // Without an entry for the pack, prices and ranks stay as they were.
  if (!allMinigamesKnobs.Has(pack))
    return Log::Warning("MinigameManager could not find econ data for minigame ", pack,
                        ". Using Default Level data.");
  currentKnobsData = allMinigamesKnobs[pack];
  const Json& econ = currentKnobsData["econ"];
  ReadRanks(econ["ranks"]);
  // The present price is also the fallback, so a missing key leaves it alone, and a negative value
  // is ignored. A hint stays at 120 for -5, but 0 is accepted.
  for (const auto& [key, price] : {std::pair{"cn_rwd", &checkpointReward},
                                   {"h_p", &hintCost},
                                   {"c_p", &continueCost},
                                   {"c_i", &continueIncrement}})
    if (const Decimal value = econ[key].Decimal(*price); value >= 0) *price = value;
  Prices::changed();
  Log::Warning("MinigameManager loaded ", pack, " level data from knobs.");
}

// A table in which a rank has no rising checkpoints could not be played; the old one stays then.
void MinigameManager::ReadRanks(const Json& ranks) {
  // Built aside, so that leaving halfway through at a bad rank does not touch the table in use.
  std::vector<MinigameLevelRank> table;
  for (const Json& rank : ranks) {
    std::vector<int> checkpoints;
    for (const Json& checkpoint : rank["checkpoints"]) checkpoints.push_back(checkpoint.Int());
    // The test for emptiness must stand first, as the next one reads the first entry. Checkpoints
    // such as 0, 5 or 5, 3 reject the whole table, not just their rank.
    if (checkpoints.empty() || checkpoints[0] < 1 || !std::ranges::is_sorted(checkpoints)) return;
    table.push_back({rank["level"].Int(), rank["pct"].Decimal(), rank["name"].Text(), checkpoints});
  }
  // An empty list is passed over too, because RankAt and GetMaximumPlayerLevel need at least one
  // rank.
  if (!table.empty()) currentRankData.ranks = std::move(table);
}

// ---- the player's record ----

MinigamePlayerData MinigameManager::LoadMiniGameData(std::string_view minigameId) {
  MinigamePlayerData data;
  const Json stored = Prefs::GetJson(minigameId);
  if (stored.IsObject()) data.Decode(stored);
  // These serve as an index and as counts, so a negative number in the store becomes 0.
  for (int* const value : {&data.rankIndex, &data.checkpointLevel, &data.checkpointsReached})
    *value = std::max(*value, 0);
  return data;
}

const MinigamePlayerData& MinigameManager::LoadPlayerDataFrom_Prefs() {
  return currentPlayerData = LoadMiniGameData(CurrentMinigameId());
}

// The knobs may have shortened the table since the record was written.
void MinigameManager::LoadCurrentPlayerData() {
  LoadPlayerDataFrom_Prefs();
  MinigamePlayerData& player = currentPlayerData;
  // The rank has to be limited first, since the next statement reads that rank's checkpoints.
  player.rankIndex = std::min(player.rankIndex, int(currentRankData.ranks.size()) - 1);
  // One below the last checkpoint, so that there is still one ahead. If the last is now 10, a
  // stored 15 becomes 9, and the next win reaches 10.
  player.checkpointLevel =
      std::min(player.checkpointLevel, GetCurrentRank().rankCheckpoints.back() - 1);
  currentPlayerLevel = GetCurrentRank().rankLevel + player.checkpointLevel;
}

std::string MinigameManager::RewardSource(std::string_view minigameName) {
  return Format("MG {0} REWARD", minigameName);
}

void MinigameManager::Save(MinigamePlayerData data) {
  const MinigamePlayerData before = LoadMiniGameData(CurrentMinigameId());
  // The name of a reward is made with its first checkpoint and kept while more are added, so that
  // all of them are paid as one prize. Once the count is back at 0, the next save makes a new
  // name.
  data.reward = before.checkpointsReached > 0
                    ? before.reward
                    : Concat("reward of ", CurrentMinigameId(), " ", Orders::NewId());
  Prefs::SetJson(CurrentMinigameId(), data.Encode());
}

// Who left before the last window may never play that game again.
static const Step rewardsLeft(kWordGames, WGLaunchSceneManager::LobbyStarts(), 0, [] {
  for (const MiniGame& game : App::Configuration()->minigamesConfig->minigames) {
    MinigamePlayerData player = MinigameManager::LoadMiniGameData(game.id);
    // Only the unpaid count is emptied; rank and checkpoint level remain for the next visit.
    const int checkpoints = std::exchange(player.checkpointsReached, 0);
    if (checkpoints == 0) continue;
    const Json econ = MinigamesKnobsManager::GetKnobs()[game.dlcPack]["econ"];
    WonPrize prize{.id = game.id,
                   .wonIn = game.name,
                   .source = MinigameManager::RewardSource(game.name),
                   .once = player.reward};
    // Three checkpoints at the default of 2 give 6 credits.
    prize.Add("credits", econ["cn_rwd"].Decimal(MinigameManager::kCheckpointReward) * checkpoints);
    // Written directly, as Save would store under the current game's id instead of this one's. It
    // comes before the prize is handed over, so a later start of the lobby finds nothing left to
    // pay.
    Prefs::SetJson(game.id, player.Encode());
    // A prize already known by this name is not handed over a second time.
    if (!Winnings::Knows(prize.once)) Winnings::HandOver(prize);
  }
});

// ---- for the debug panel ----

void MinigameManager::MoveTo(int rankIndex, int checkpointLevel) {
  // Lets the rank buttons step past either end of the table. The checkpoint level is limited only
  // in the restart, which reads the record back from the store and therefore needs it saved first.
  currentPlayerData.rankIndex = std::clamp(rankIndex, 0, int(currentRankData.ranks.size()) - 1);
  currentPlayerData.checkpointLevel = checkpointLevel;
  SaveCurrentPlayerData();
  HandleGameRestart();
}

void MinigameManager::QAHACK_IncrementCheckpoint() {
  // After the last checkpoint this is 0, which leads back to the start of the rank.
  MoveTo(currentPlayerData.rankIndex, GetNextCheckpointLevel());
}

void MinigameManager::QAHACK_DecrementCheckpoint() {
  const std::vector<int>& checkpoints = GetCurrentRank().rankCheckpoints;
  // Finds the stored checkpoint itself, or the next above it, and then takes the one before: of 5,
  // 10 and 15, 10 goes to 5, and 5 goes to 0.
  const auto own = std::ranges::lower_bound(checkpoints, currentPlayerData.checkpointLevel);
  MoveTo(currentPlayerData.rankIndex, own == checkpoints.begin() ? 0 : own[-1]);
}

}  // namespace KVQ::Minigames

/*
 * Runs the puzzle event from its settings to its prize. Init reads the economy and makes sure a
 * picture is chosen; finished levels are then counted until a new piece is due. CollectPiece
 * uncovers a random tile, and the last tile marks the prize as waiting and moves on to the next
 * picture. The picture's state lives in stored settings, while the spacing of pieces lives in
 * eventProgress, which must be saved after each change. The prize window is offered from several
 * places, as long as the prize waits.
 */
#include "events/puzzle/PuzzleCollectionHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "events/board/PlayedMode.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/CameBy.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/Weekday.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/puzzle/PuzzleCollectionUIController.h"
#include "events/puzzle/PuzzlePopups.h"
#include "net/downloads/ImageLoadingController.h"
#include "net/downloads/ImageRequest.h"
#include "net/downloads/RemoteResourcesLoadingController.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "words/flow/FlowHooks.h"
#include "words/flow/MainController.h"
#include "words/levels/PlayingLevel.h"

#include <algorithm>

class EventListItemContentPuzzle : public EventListItemContentProgressbar {};
DESCRIBE(EventListItemContentPuzzle, EventListItemContentProgressbar) {}
DESCRIBE(PuzzleCollectionHandler, WGEventHandler) {}
static const LiveEvent<PuzzleCollectionHandler> puzzles(
    kWordGames,
    {.type = PuzzleCollectionHandler::PUZZLE_COLLECTION_EVENT_ID,
     .name = LocalizedText("puzzle_time_upper", "PUZZLE TIME"),
     .picture = "events/puzzle/piece",
     .color = "#7a68e0",
     .news = {"puzzle_cl_pnl",
              LocalizedText(
                  "notif_puzzle",
                  "The Puzzle Challenge is live! Find all the pieces to earn a big prize!")},
     .row = EventRow<EventListItemContentPuzzle>});

static const Step mode(kWordGames, FlowHooks::Get().eventGameMode, 10, [](int& mode) {
  if (PuzzleCollectionHandler::Instance && PuzzleCollectionHandler::Instance->PlayingChallenge())
    mode = MainController::PuzzleChallenge;
});
static const Step lifetime(kAllGames, AmplitudePluginHelper::PlayerFacts(), 1, [](Json& facts) {
  if (MetaGame().supportsEvents())
    facts.Set("Lifetime Puzzles Completed", PuzzleCollectionHandler::LifetimePuzzlesCompleted());
});

// kNextName is the picture chosen to follow; ResetPuzzleProgress makes it the current one.
static const PuzzleSetting<std::string> kBaseUrl{"pzl_base_url"}, kNextName{"pzl_nxt_nm"};
static const PuzzleSetting<PuzzleCollectionHandler::Names> kPool{"pzl_pzls"},
    kCompleted{"pzl_cmpltd_pzls"};
// Set when a game scene begins and cleared when a level is completed, so the check for a full
// picture in OnGameSceneBegan runs once per level, even if the scene is entered again.
static constexpr PuzzleSetting<bool> kLevelReset{"pzl_lvl_rst"};
// 1 while a prize waits to be collected, 0 after MarkEventRewarded. It is a flag and not a count.
static constexpr PuzzleSetting<int> kReady{"pzl_is_ready_rw"};

// ---- a run ----

void PuzzleCollectionHandler::Init(const EventRecord& event) {
  if (CompanyDevices::CompanyDevice()) Log::Warning("Player ID: ", App::Player()->id);
  WGEventHandler::Init(event);
  if (!eventProgress.LoadFor(*event)) eventProgress.Save();
  ForgetWhatWasGiven();
  OfferWaitingReward();
  // The economy has to be read before the picture is refreshed, because the refresh draws a name
  // from the pool and builds its address from the base address stored here. The board comes last
  // so that it shows the result.
  InitPuzzleCollectionInfo();
  RefreshCurrentPuzzleInfo();
  if (PuzzleCollectionUIController* const board = PuzzleCollectionUIController::Instance())
    board->UpdatePuzzleCollectionUI();
}

void PuzzleCollectionHandler::OnEventEnded() {
  PuzzleCollectionUIController::ResetUIProgress();
}

// It becomes part of an address and the name of a file.
static bool IsPuzzleName(const std::string& name) {
  // Without slashes and dots a name cannot point outside the cache folder or change the path of
  // the address. The unsigned char matters, as isalnum is undefined for negative values.
  return !name.empty() && name.size() <= 100 && std::ranges::all_of(name, [](unsigned char c) {
    return std::isalnum(c) || c == '-' || c == '_';
  });
}

void PuzzleCollectionHandler::InitPuzzleCollectionInfo() {
  // Settings that the economy leaves out keep the values stored earlier.
  const EventData economy = EventData::Economy(*myEvent);
  if (const EventData reward = economy["reward_v2"]) {
    const EventReward prize =
        EventReward::ReadFirstPrize(reward, {DEFAULT_REWARD_TYPE, DEFAULT_REWARD_VALUE});
    RewardType.Set(static_cast<int>(prize.type));
    RewardValue.Set(prize.amount.ToInt());
  }
  if (std::string url; economy.Read("base_url", url) && Contains(url, "://")) kBaseUrl.Set(url);
  if (const Json listed = economy["puzzles"].json(); listed.IsArray()) {
    Names pool;
    // Duplicates must go because IsPuzzlePoolDepleted compares sizes: with a pool of a, a, b and
    // both pictures completed, 2 of 3 would look unfinished, yet GetNewPuzzleName would have
    // nothing left to give.
    for (const Json& name : listed)
      if (IsPuzzleName(name.Text()) && !std::ranges::count(pool, name.Text()))
        pool.push_back(name.Text());
    kPool.Set(pool);
  }

  int &least = PuzzleCollectionEcon::min_lvl_interval,
      &most = PuzzleCollectionEcon::max_lvl_interval;
  economy["intervals"].Read("min", least, 0, 1000);
  economy["intervals"].Read("max", most, 0, 1000);
  // GetLevelInterval passes the two to FromTo as lower and upper end, so they must be in order.
  if (least > most) std::swap(least, most);
}

// ---- which picture ----

void PuzzleCollectionHandler::RefreshCurrentPuzzleInfo() {
  if (!CurrentPuzzleName().empty()) return CheckIfCurrentPuzzleImageExists();
  // This stores the new name in kNextName, which the reset then copies. In the other order the
  // reset would take over an outdated name.
  DownloadNewPuzzleImage();
  ResetPuzzleProgress();
}

bool PuzzleCollectionHandler::IsPuzzlePoolDepleted() {
  // The pool can shrink when a new economy arrives, so there may be more completed names than
  // names in the pool.
  return kCompleted().size() >= kPool().size();
}

std::string PuzzleCollectionHandler::GetNewPuzzleName() {
  // For a finished pool the completed names are ignored and the whole pool is open again.
  // Otherwise at least one name is left, since the pool holds no duplicates; the result is empty
  // only for an empty pool.
  const Names completed = IsPuzzlePoolDepleted() ? Names() : kCompleted();
  Names left = kPool();
  std::erase_if(left, [&](Word name) { return std::ranges::count(completed, name) > 0; });
  return left.empty() ? "" : Random().Pick(left);
}

void PuzzleCollectionHandler::SetupNextPuzzle() {
  Names completed = kCompleted();
  // The finished name must be recorded before the reset replaces it. In a pool of three, the third
  // completion clears the list, and a new round starts.
  completed.push_back(CurrentPuzzleName());
  kCompleted.Set(completed);
  if (IsPuzzlePoolDepleted()) kCompleted.Set({});
  DownloadNewPuzzleImage();
  ResetPuzzleProgress();
}

void PuzzleCollectionHandler::ResetPuzzleProgress() {
  CurrentPuzzleProgress.Set(Tiles(DEFAULT_PIECES_TOTAL_COUNT, 0));
  CurrentPuzzleName.Set(kNextName());
}

// ---- its file ----

static constexpr std::string_view kBuiltIn = "academy";

static std::string CacheFolder() {
  return ImageRequest::StoragePath() + "/cache";
}

SpriteRef PuzzleCollectionHandler::PictureOf(std::string_view name) {
  if (name == kBuiltIn) return Sprites::Get("game/Lexomire/Events/PuzzleCollection/academy");
  // Folder, name and extension must match what Download passes on, or a finished download would
  // not be found.
  return ImageLoadingController::GetSprite(
      Concat(CacheFolder(), "/", name, ".", DEFAULT_PUZZLE_IMAGE_FILE_EXTENSION));
}

void PuzzleCollectionHandler::CheckIfCurrentPuzzleImageExists() {
  const std::string name = CurrentPuzzleName();
  if (name != kBuiltIn && !PictureOf(name)) Download(name);
}

void PuzzleCollectionHandler::DownloadNewPuzzleImage() {
  kNextName.Set(GetNewPuzzleName());
  Download(kNextName());
}

void PuzzleCollectionHandler::Download(const std::string& name) {
  const std::string pattern =
      kBaseUrl().empty() ? MetaGameBehavior::ContentUrl("puzzles/REPLACEME.png") : kBaseUrl();
  // An empty name means that the event has no pictures, and the built-in one needs no request.
  if (name.empty() || name == kBuiltIn || pattern.empty()) return;
  RemoteResourcesLoadingController::DownloadItem(Replace(pattern, "REPLACEME", name), name,
                                                 DEFAULT_PUZZLE_IMAGE_FILE_EXTENSION, CacheFolder(),
                                                 {this, &PuzzleCollectionHandler::OnDownloaded});
}

void PuzzleCollectionHandler::OnDownloaded(bool success, const std::string& data) {
  // A failed download changes nothing here; the next Init finds the picture missing and asks
  // again.
  if (!success || data.empty()) return;
  if (IsNewCycle() && SceneDictator::IsInGameScene()) ShowPuzzleProgressPopup();
  ShowProgress();  // a window that is open gets its picture
}

// ---- when a piece comes ----

bool PuzzleCollectionHandler::PlayingChallenge() {
  // A piece that is ready makes this true until SaveEventProgress sets the count back to 0; from
  // then on IsSolvingInProgress keeps it true for the rest of that level.
  return !PlayerHooks::Get().playingDailyChallenge() && IsEventValid() &&
         SceneDictator::IsInGameScene() && (IsNewPuzzlePieceReady() || IsSolvingInProgress());
}

bool PuzzleCollectionHandler::IsNewPuzzlePieceReady() const {
  // A negative count means a piece is due at once. Otherwise the interval is the number of levels
  // without a piece in between: with 2, the level that had the piece and the next two bring the
  // count to 3, and the level after them gets a piece.
  return eventProgress.levelsLapsed < 0 || eventProgress.levelsLapsed > eventProgress.levelInterval;
}

bool PuzzleCollectionHandler::IsSolvingInProgress() const {
  // The mode is compared as well because a level number alone does not tell which mode it belongs
  // to.
  return PlayedMode{eventProgress.lastMode, eventProgress.lastModeSecondaryId}.IsNow() &&
         eventProgress.lastLevel == PlayingLevel::GetCurrentPlayerLevelNumber();
}

int PuzzleCollectionHandler::GetLevelInterval() {
  return Random().FromTo(PuzzleCollectionEcon::min_lvl_interval,
                         PuzzleCollectionEcon::max_lvl_interval);
}

void PuzzleCollectionHandler::SaveEventProgress() {
  const PlayedMode played = PlayedMode::Now();
  eventProgress.lastLevel = PlayingLevel::GetCurrentPlayerLevelNumber();
  eventProgress.levelsLapsed = 0;
  eventProgress.levelInterval = GetLevelInterval();
  eventProgress.lastMode = played.mode;
  eventProgress.lastModeSecondaryId = played.secondaryId;
  eventProgress.Save();
}

void PuzzleCollectionHandler::OnLevelComplete(int levelsProgressed) {
  kLevelReset.Set(false);
  eventProgress.levelsLapsed += levelsProgressed;
  eventProgress.Save();
}

void PuzzleCollectionHandler::OnWordRegionLoaded() {
  if (PuzzleCollectionUIController* const board = PuzzleCollectionUIController::Instance())
    board->LevelFinishedLoading();
}

int PuzzleCollectionHandler::GetMovingWordIndex() {
  // A piece that is merely ready still gives -1; it must have been placed through
  // SaveEventProgress for this level.
  return PuzzleCollectionUIController::Instance() && PlayingChallenge() && IsSolvingInProgress()
             ? PuzzleCollectionUIController::PuzzleWordIndex()
             : -1;
}

// ---- what a piece does ----

PuzzleCollectionHandler::Tiles PuzzleCollectionHandler::CurrentTiles() {
  Tiles tiles = CurrentPuzzleProgress();
  // Missing tiles are filled with 0 and surplus ones cut, so callers can index all sixteen even
  // before anything was stored.
  tiles.resize(DEFAULT_PIECES_TOTAL_COUNT);
  return tiles;
}

int PuzzleCollectionHandler::RevealedCount() {
  return static_cast<int>(std::ranges::count(CurrentTiles(), 1));
}

void PuzzleCollectionHandler::CollectPiece() {
  EarnedPuzzlePiece.Set(true);
  // Listeners are told before the tiles change, so they still see the picture without this piece.
  OnPuzzlePieceCollected();
  if (HandleCurrentPuzzleProgression()) HandleCurrentPuzzleSolved();
}

bool PuzzleCollectionHandler::HandleCurrentPuzzleProgression() {
  Tiles tiles = CurrentTiles(), covered, fresh = NewPuzzlePieces();
  for (int i = 0; i < DEFAULT_PIECES_TOTAL_COUNT; ++i)
    if (tiles[i] != 1) covered.push_back(i);
  // With no covered tile left, tile 0 stands in, so a picture that is already full still goes on
  // to be solved.
  fresh.push_back(covered.empty() ? 0 : Random().Pick(covered));
  tiles[fresh.back()] = 1;
  CurrentPuzzleProgress.Set(tiles);
  NewPuzzlePieces.Set(fresh);
  // The count is from before the pick: 1 means that the last tile has just been uncovered, 2 means
  // that one remains.
  return covered.size() <= 1;
}

void PuzzleCollectionHandler::HandleCurrentPuzzleSolved() {
  // The name must be copied before SetupNextPuzzle replaces it. The new pieces are cleared at the
  // end because their indexes belong to the finished picture.
  LastPuzzleName.Set(CurrentPuzzleName());
  kReady.Set(1);
  SetupNextPuzzle();
  LifetimePuzzlesCompleted.Set(LifetimePuzzlesCompleted() + 1);
  NewPuzzlePieces.Set({});
}

void PuzzleCollectionHandler::PuzzlePieceAnimationComplete() {
  UpdateProgress();
  // CollectPiece does not open the prize window itself; it waits for the animation to end.
  OfferWaitingReward();
}

void PuzzleCollectionHandler::OnGameSceneBegan() {
  OfferWaitingReward();
  if (kLevelReset()) return;
  kLevelReset.Set(true);
  // Solving a picture already resets the tiles, so this applies to one that is still stored with
  // all sixteen uncovered.
  if (IsRewardReadyToCollect()) ResetPuzzleProgress();
}

// ---- the prize ----

EventReward PuzzleCollectionHandler::Prize() {
  return {static_cast<GameEventRewardType>(RewardType()), RewardValue()};
}

bool PuzzleCollectionHandler::RewardWaits() {
  return kReady() == 1;
}

WonPrize PuzzleCollectionHandler::Owes() {
  WonPrize prize{.source =
                     std::string(Prize().isBonusGame() ? PUZZLE_COLLECTION_EVENT_ID
                                                       : WGPuzzleCompletePopup::FREE_COIN_SOURCE)};
  // With no prize waiting, the result carries a source but nothing to pay.
  if (RewardWaits()) Prize().AddTo(prize);
  return prize;
}

void PuzzleCollectionHandler::MarkEventRewarded() {
  kReady.Set(0);
}

// ---- buttons and windows ----

void PuzzleCollectionHandler::ShowPuzzleProgressPopup() {
  MetaGame().ShowPanelryMonolith<WGPuzzleProgressPopup>();
}

void PuzzleCollectionHandler::ShowPuzzleCompletePopup() {
  MetaGame().ShowNext<WGPuzzleCompletePopup>();
}

using enum AmplitudePluginHelper::FeatureAccessPoints;

void PuzzleCollectionHandler::OnPressed(bool inLevel) {
  CameBy(inLevel, pc_lobby_event_button, pc_gameplay_event_button, pc_dc_event_button);
  RewardWaits() ? ShowPuzzleCompletePopup() : ShowPuzzleProgressPopup();
}

std::string PuzzleCollectionHandler::GetMainMenuButtonText() {
  return Concat(GetEventDisplayName(), " ", GetGameButtonText());
}

std::optional<EventProgress> PuzzleCollectionHandler::GetProgressBar() {
  return EventProgress::Of(RevealedCount(), DEFAULT_PIECES_TOTAL_COUNT);
}

static DateTime LocalEnd(TimeSpan left) {
  // The hour and the weekday both come from this one conversion, so they describe the same local
  // moment.
  return LocalDeadline(DateTimeCheat::UtcNow() + left);
}

std::string PuzzleCollectionHandler::GetEventExpireTime() {
  return LocalEnd(GetRemainingTime()).Format(Localization::Localize("event_clock_pattern", "h tt"));
}

std::string PuzzleCollectionHandler::GetEventExpireDayOfWeek() {
  return Weekday(LocalEnd(GetRemainingTime()));
}

// ---- tracking and debugging ----

void PuzzleCollectionHandler::AppendLevelCompleteData(Json& data) {
  data.Set("Puzzle Piece Earned", EarnedPuzzlePiece());
  // Counts the current round only and falls back to 0 when the pool is finished; the lifetime
  // total is kept apart.
  data.Set("Puzzles Completed", kCompleted().size());
}

void PuzzleCollectionHandler::HackPuzzleSolution() {
  // Uncovers one tile per call by the same path as real play, so an untouched picture takes
  // sixteen calls.
  CollectPiece();
  PuzzlePieceAnimationComplete();
}

static std::string Listed(const PuzzleCollectionHandler::Names& names) {
  return Concat(names.size(), "\n", Join(names, ", "));
}

std::string PuzzleCollectionHandler::GetAllPuzzles() {
  return Listed(kPool());
}

std::string PuzzleCollectionHandler::GetCompletedPuzzles() {
  return Listed(kCompleted());
}

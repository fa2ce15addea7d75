/*
 * Leads a word level from its start to the loading of the next. OnStartLogic picks the level and
 * hands it to the board, which calls back into OnWordRegionLoaded. At the end OnComplete tracks,
 * advances and pays in one go, then opens the completion popup after a delay. The methods for
 * closed popups go through WhenAllIsSeen, which holds the change of scene back while other windows
 * are due. These stages share gameLevel, currentLevelWord and the counters, and FlowHooks run at
 * fixed points between them.
 */
#include "words/flow/MainController.h"

#include "app/App.h"
#include "app/Features.h"
#include "app/NotificationCenter.h"
#include "app/ZareRir.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Paid.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "common/RandomSet.h"
#include "common/coins/PanelryGenericCoinsGainedAnim.h"
#include "economy/ads/AdsUIController.h"
#include "economy/golden/GoldenHooks.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/stage/StageHooks.h"
#include "ui/stage/ToggleEnabledByPlayerLevel.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/OneAtATime.h"
#include "ui/windows/WGWindowManager.h"
#include "ui/windows/moves/AnimatedTransitionUIElement.h"
#include "words/board/WordRegion.h"
#include "words/difficulty/DifficultySettingManager.h"
#include "words/flow/FlowHooks.h"
#include "words/input/Pan.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/Lists.h"
#include "words/levels/PlayingLevel.h"
#include "words/levels/WordLevelEcon.h"
#include "words/tutorials/WGFTUXManager.h"

#include <algorithm>

DESCRIBE(MainController, Component) {
  REQUIRED(levelLabel_hard, hintButton);
  FIELDS(levelNameText, levelNameGroup, topRightInfoText, topRightInfoGroup, goldenApplesGroup,
         goldenMultiplierGroup, extra_words_group, howToPlayButton, coin_stat_view_anim,
         levelCompleteDelay, onBeforeLevelComplete, onLevelComplete);
  FUNCTIONS(OnLocalize);
}

static const Answer levelCoins(kWordGames, StageHooks::Get().levelCoins, [] {
  const MainController* const level = MainController::instance();
  return level ? level->coinStatViewAnim() : nullptr;
});

static constexpr std::string_view kExtraWordLevelsKey = "xtra_word_levels";

static const Answer ends(kWordGames, AnimatedTransitionUIElement::LevelFlow(), [] {
  MainController* const flow = MainController::instance();
  using Flow = AnimatedTransitionUIElement::Flow;
  return flow ? Flow{&flow->onBeforeLevelComplete, flow->levelCompleteDelay} : Flow{};
});

// The groups are optional in the scene; one that is not set is passed over.
static void Show(const Ref<SceneObject>& group, bool shown) {
  if (group) group->SetActive(shown);
}

static void PlayGameplayMusic() {
  PlayAnyMusic(MusicType::Gameplay);
}

// ---- which one ----

MainController* MainController::instance() {
  // One controller is remembered for each mode, so switching between the daily challenge and
  // normal play does not bring back the wrong one. The scenes are searched only while the Ref for
  // the mode is empty. The result is null when no controller of that mode exists, and callers have
  // to check for it.
  static Ref<MainController> main, dailyChallenge;
  const bool challenge = PlayerHooks::Get().playingDailyChallenge();
  Ref<MainController>& known = challenge ? dailyChallenge : main;
  if (!known)
    for (MainController* const flow : Scenes::FindAll<MainController>(true))
      if (flow->LeadsDailyChallenge() == challenge) known = flow;
  return known.get();
}

// ---- start ----

void MainController::OnCreated() {
  // Remembered so that OnLocalize can tell a real change of language from a notification that
  // changes nothing.
  currentLanguage = MetaGame().GetCurrentLanguage();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnLocalize");
}

static void TellOfMissingLevel() {
  Log::Error("There is no level that can be played");
  auto* const message = MetaGame().ShowPanelryMonolith<WGMessagePopup>();
  if (!message) return;
  WGMessagePopup::TellIn(
      message, Localization::Localize("level_missing_upper", "NO LEVEL"),
      Localization::Localize("level_missing_explanation",
                             "Sorry, the words for this level could not be loaded."));
  message->Get<KVQWindow>()->Action_OnClose = {
      MainController::instance(), [] { MetaGame().LoadScene(SceneType::Lobby, false); }};
}

// Sets up the labels first, then the board. Without a board it stops quietly; with a board but no
// playable level the player gets a message whose closing leads to the lobby. Counters are loaded
// before the hooks and the board run, so that whatever they count is added to the stored numbers.
void MainController::OnStartLogic() {
  if (levelLabel_hard) levelLabel_hard->object()->SetActive(false);
  if (CurrentMusic() == MusicType::Menu) PlayGameplayMusic();
  if (PlayerHooks::Get().playingDailyChallenge()) return;  // its own controller leads it

  ChooseLevel();
  if (howToPlayButton)
    // From then on the goals have its place.
    howToPlayButton->SetLevelRequirement(Features::OpensAt("goals").value_or(25));
  if (levelLabel_hard)
    levelLabel_hard->object()->SetActive(PlayingLevel::IsRegular() &&
                                         CheckIfLevelIsHard(MetaGame().PlayerLevel()));
  Show(topRightInfoGroup, false);
  const bool multiplier = GoldenHooks::Get().multiplierInForce();
  Show(goldenApplesGroup, !multiplier);
  Show(goldenMultiplierGroup, multiplier);

  WordRegion* const board = WordRegion::instance();
  if (!board) return;
  if (!gameLevel || !gameLevel->IsPlayable()) return TellOfMissingLevel();
  // One that was never on a board has nothing to do with what was counted in the level left for it.
  if (gameLevel->levelProgress.empty()) LevelCounters().Save();
  counters_ = LevelCounters::Load();
  // What waits for the board has to be registered before Load is called, or it could miss the end
  // of loading.
  if (Pan* const wheel = Pan::instance())
    board->addOnLevelLoadCompleteAction(wheel, &Pan::EnablePan);
  FlowHooks::Get().boardLoads.Run(*board);
  board->Load(gameLevel, {this, &MainController::OnWordRegionLoaded});
}

// May leave gameLevel empty, which OnStartLogic checks afterwards. A pack level returns early and
// so gets neither the "Level {0}" name nor the extra words required after a purchase.
void MainController::ChooseLevel() {
  if (BehaviorHooks::Get().playingCategoryPack()) {
    gameLevel = PlayingLevel::GetCategoryLevel();
    // On another device he has got further in the pack than the level in which he has paid.
    if (gameLevel && gameLevel->levelProgress.empty()) Paid(LevelCounters::Key()).GiveBack({});
    return;
  }
  const bool challenging =
      MetaGame().supportsDifficultySetting() && DifficultySettingManager::WantsChallengingLevels();
  gameLevel = PlayingLevel::GetLevelForPlayerLevel(!challenging);
  if (!Gameplay().UseNewLevelGen())
    ExtraRequiredWordsPostPurchase = LXZDataParser::Instance()->ExtraRequiredWordsPostPurchase;
  SetLevelName(Format(Localization::Localize("level_#", "Level {0}"), MetaGame().PlayerLevel()),
               true);
}

// The wheel is loaded before levelLoaded runs, since its steps may count on both board and wheel.
// The start is tracked before levelReady for the same reason. The level's word is kept here
// because OnComplete needs it for tracking.
void MainController::OnWordRegionLoaded() {
  if (Pan* const wheel = Pan::instance()) wheel->Load(gameLevel);
  FlowHooks::Get().levelLoaded.Run(*this);
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnBeforeLevelStart");

  currentLevelWord = GetLevelWord();
  TrackLevelStart(currentLevelWord);
  LXQChapterManager::Instance()->TrackLevelSkipLevelStart();
  FlowHooks::Get().levelReady.Run(*this);
  Show(hintButton, !WGFTUXManager::IsDue());
}

// ---- end ----

// It will be won, whatever comes between.
void MainController::OnSolved() {
  Paid(LevelCounters::Key()).End();
}

void MainController::HelpHasWon(const Decimal& worth) {
  Paid(LevelCounters::Key()).HasWon({worth});
}

void MainController::OnBeforeComplete() {
  onBeforeLevelComplete();
  FlowHooks::Get().levelEnds.Run(*this);
}

// All of this happens within one frame, whose writes reach the disk together: whenever the game is
// killed, the level is either unfinished or finished, advanced and paid.
void MainController::OnComplete() {
  // A second call ends here. Without this the player would advance twice and be paid twice for one
  // level.
  if (std::exchange(isGameComplete, true)) return;
  // Tracking comes before the advance, while the player's level is still the one just finished.
  LXQChapterManager::Instance()->TrackLevelSkipLevelComplete(gameLevel->avgCompletionTime);
  TrackLevelComplete(currentLevelWord);
  if (PlayingLevel::CurrentGameplayMode() == GameplayMode::CategoryPacks) {
    if (const auto* packs = LevelHooks::Get().categoryPacks()) packs->completeLevel();
  } else {
    AdvanceLevelLogic();
    LXQChapterManager::Instance()->LevelWasCompleted();
  }
  // The steps run after the advance and before the counters are cleared, so they find the next
  // level set and can still load what was counted in this one.
  FlowHooks::Get().levelCompleted.Run(*this);
  onLevelComplete();
  Tween::Delay(this, levelCompleteDelay, {this, &MainController::OpenLevelCompletePopup})
      .InRealTime();
  LevelCounters::Clear();
}

// No purchase, one purchase and two or more each have their own limit.
static int HintsPerChapterThreshold() {
  const GameEcon& econ = *App::getGameEcon();
  const int purchases = App::Player()->num_purchase;
  if (purchases < 1) return econ.extraReqHintsPerCh_BuyNone;
  return purchases == 1 ? econ.extraReqHintsPerCh_BuyFirst : econ.extraReqHintsPerCh_BuyRepeat;
}

static void FinishChapter() {
  PlayerProperties& player = *App::Player()->properties;
  // The limit itself is already too many: with a limit of 3, a chapter with 2 hints counts as
  // played without hints and one with 3 does not. The hint count starts again at 0 in either case.
  if (Prefs::currentChapter() >= App::getGameEcon()->extraReqBeginningChapter &&
      player.HintsUsedOnCurrentChapter < HintsPerChapterThreshold())
    ++player.ChaptersPlayedWithoutHints;
  player.HintsUsedOnCurrentChapter = 0;
  player.Save(true);
  // Makes GetExtraWordLevels draw new levels for the next chapter.
  CKeystash::DeleteKey(kExtraWordLevelsKey);
}

void MainController::AdvanceLevelLogic() {
  PlayerProperties& player = *App::Player()->properties;
  // A negative value means that nothing is being counted, and it stays as it is. From 0 on, each
  // finished level adds one.
  if (player.LevelsPlayedPostPurchase >= 0) {
    ++player.LevelsPlayedPostPurchase;
    player.Save(true);
  }
  PlayingLevel::CompleteLevel(GameplayMode::NormalProgression);
  const int level = MetaGame().PlayerLevel() + 1;
  MetaGame().SetPlayerLevel(level);
  if (IsChapterComplete()) FinishChapter();
  // `level` is the one just reached. Levels up to 9 are each tracked, then only every tenth: 9, 10
  // and 20 are, 11 is not.
  if (level <= 9 || level % 10 == 0)
    App::Tracker()->track(Concat(Events::LEVEL_REACHED, "_", level));
}

void MainController::OpenLevelCompletePopup() {
  // False means that no popup has opened, so nothing would ever report its closing; the flow goes
  // on here instead.
  if (!FlowHooks::Get().showLevelComplete()) OnLevelClearClosed();
}

// ---- after the completion popups ----

// Besides the one that is just closing.
static bool AnyWindowWaits() {
  const auto* const windows = WGWindowManager::Instance();
  const SceneObject* const shown = windows ? windows->CurrentWindow() : nullptr;
  if (!shown) return false;
  const auto* const window = shown->Get<KVQWindow>();
  // The count includes the window on its way out. A closing popup alone gives 1 and nothing waits;
  // with one more in the queue it gives 2. A shown object without a KVQWindow counts as waiting.
  return !(window && window->leaving()) || windows->GetActiveAndQueuedWindowCount() > 1;
}

// What waits behind the completion popup, such as the news of a pet, and the screen to which that
// leads would go with this scene unseen.
void MainController::WhenAllIsSeen(Action then) {
  if (!AnyWindowWaits()) return then();
  StartRoutine(WaitUntilAllIsSeen(std::move(then)));
}

// Takes the action by value, so that the coroutine keeps its own copy. A reference would point to
// nothing once WhenAllIsSeen has returned.
Routine MainController::WaitUntilAllIsSeen(Action then) {
  // Waits as long as one of these holds: a window in the queue, something covering the screen, or
  // an overlay scene on its way. The window manager exists here, as AnyWindowWaits found a window
  // through it.
  co_await While([] {
    return WGWindowManager::Instance()->HasQueuedWindows() || OneAtATime::IsCovered() ||
           Scenes::IsComing(LoadKind::kOverlay);
  });
  then();
}

static void LoadNextLevel() {
  MetaGame().LoadScene(SceneType::Game, false);
  AdsUIController::ShowBetweenLevels();
  PlayerHooks::Get().profileChanged.Run(false);
}

void MainController::OnLevelClearClosed() {
  WhenAllIsSeen(&LoadNextLevel);
}

void MainController::OnChapterClearClosed() {
  OnLevelClearClosed();
  PlayGameplayMusic();
}

static void LoadListOfPacks() {
  MetaGame().LoadScene(SceneType::Lobby, false);
  // Static, because the listener is called after this function has returned and needs its own
  // handle to take itself off. If it stayed, later scene loads would open the list of packs again.
  static Event<SceneType>::Listener once;
  once = [](SceneType) {
    SceneDictator::Instance()->OnSceneLoaded.Remove(once);
    if (const auto* packs = LevelHooks::Get().categoryPacks()) packs->showMainScreen();
  };
  if (SceneDictator* const scenes = SceneDictator::Instance()) scenes->OnSceneLoaded.Add(once);
}

void MainController::OnCategoryPackCompletedClosed() {
  WhenAllIsSeen(&LoadListOfPacks);
}

// ---- leaving in mid-level ----

void MainController::OnLocalize() {
  const std::string language = MetaGame().GetCurrentLanguage();
  // Stores the new language and compares the old one in a single step, so a repeated notification
  // for the same language does not reload the level.
  if (std::exchange(currentLanguage, language) == language) return;
  // Listeners hear of the leaving before the generator, wheel and scene change. The board's level
  // still has the old language then, which is why LevelProgress::Save refuses to store it.
  onLevelLeft();
  ZareRir::LanguageChanged();  // the language decides which generator makes the level
  if (Pan* const wheel = Pan::instance()) wheel->Load(PlayingLevel::GetLevelForPlayerLevel(false));
  MetaGame().LoadScene(SceneType::Game, false);
}

void MainController::SkipToLevel(int level) {
  // Told first, while the player's level is still the one being left.
  onLevelLeft();
  MetaGame().SetPlayerLevel(level);
  MetaGame().LoadScene(SceneType::Game, false);
}

// ---- told by others ----

void MainController::SetFreeHintsUsed(bool value) {
  Count(&LevelCounters::freeHintUsed, value);
  App::Player()->properties->Save(true);
}

void MainController::SaveLevelTrackingProgress() const {
  if (!PlayerHooks::Get().playingDailyChallenge()) counters_.Save();
}

// Only the target is taken off, so surplus words count towards the next reward: 12 found for a
// target of 10 leaves 2. With an increment of 5 the next target is 15, or the maximum if that is
// lower. Nothing here checks that enough words were found; OnClick_Collect does so before calling.
// The event comes last, so its listeners read the new numbers.
void MainController::UpdateExtraWordProgress() {
  const GameEcon& econ = *App::getGameEcon();
  const int target = Prefs::extraTarget;
  Prefs::extraProgress = Prefs::extraProgress - target;
  Prefs::extraTarget = std::min(econ.ExtraWordsMaxReq, target + econ.ExtraWordsIncrement);
  onExtraWordsClaimed();
}

void MainController::SetLevelName(std::string_view text, bool isVisible) {
  // An empty text keeps the name already shown; the visibility is set in any case.
  if (levelNameText && !text.empty()) levelNameText->SetText(text);
  Show(levelNameGroup, isVisible);
}

void MainController::Hack_SetLevelToLastLevelOfChapter() {
  const auto* const packs = LevelHooks::Get().categoryPacks();
  if (packs && BehaviorHooks::Get().playingCategoryPack())
    packs->skipToLastOfChapter();
  else
    MetaGame().SetPlayerLevel(LXQChapterManager::GetCurrentChapterLastLevel());
}

// ---- the level ----

std::string MainController::GetLevelWord() const {
  return gameLevel ? gameLevel->baseWord() : "";
}

bool MainController::IsChapterComplete() const {
  const auto* const packs = LevelHooks::Get().categoryPacks();
  // The condition covers both tests before the question mark: the packs answer only while one is
  // being played, otherwise the chapter manager does.
  return packs && BehaviorHooks::Get().playingCategoryPack() ? packs->chapterComplete()
                                                             : LXQChapterManager::ChapterComplete();
}

bool MainController::CompletedAllKnownLevels() const {
  return LXQChapterManager::FinishedContent(MetaGame().PlayerLevel());
}

bool MainController::SpanishInfinityMode() const {
  return TellsItsLanguage() && MetaGame().GetCurrentLanguage() == "es" && CompletedAllKnownLevels();
}

bool MainController::CheckIfLevelIsHard(int level) {
  return Holds(WordLevelEcon::Get().LXQHardLevels, level);
}

// Draws places within the chapter, counted from 1, not levels of the player. It asks for no more
// than the chapter has: if 5 are wanted and the chapter has 3 levels, 3 are drawn.
static std::vector<int> DrawExtraWordLevels() {
  const int inChapter = LXQChapterManager::GetNumLevelsInCurrentChapter();
  RandomSet places;
  places.addIntRange(1, inChapter);
  std::vector<int> levels =
      places.stream(std::min(App::getGameEcon()->ExtraReqLevels(), inChapter));
  std::sort(levels.begin(), levels.end());
  return levels;
}

// The draw is stored, so the same levels ask for extra words after a restart, until FinishChapter
// deletes the list. Before the beginning chapter the result is empty and nothing is stored. A
// stored text that is not a JSON list leads to a new draw, which replaces it.
std::vector<int> MainController::GetExtraWordLevels() {
  if (Prefs::currentChapter() < App::getGameEcon()->extraReqBeginningChapter) return {};
  if (const auto stored = Json::Parse(CKeystash::GetString(kExtraWordLevelsKey));
      stored && stored->IsArray()) {
    std::vector<int> levels;
    for (const Json& level : *stored) levels.push_back(level.Int());
    return levels;
  }
  const std::vector<int> levels = DrawExtraWordLevels();
  CKeystash::SetJson(kExtraWordLevelsKey, JsonList(levels));
  return levels;
}

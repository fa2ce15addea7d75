/*
 * Loads a daily level into wheel and board, turns its points into progress and stars, and leads on
 * to the next level or the lobby. OnStartLogic comes first: it takes the level from the manager
 * and finds the bar, or leaves with a message if a part is absent. Points, stars and hint counts
 * live in the manager's CurrentLevel(), which the board changes too; UpdateProgressBar reads them
 * and lets the manager add a star. At the end OnSolved settles the results, OnComplete opens the
 * closing window after a pause, and OnLevelClearClosed picks the next scene.
 */
#include "features/daily/level/WGDailyChallengeMainController.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "common/Localization.h"
#include "device/notifications/WGGenericNotificationsManager.h"
#include "economy/ads/AdsUIController.h"
#include "engine/data/Log.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "events/frame/WordGameEventsController.h"
#include "features/daily/DailyHooks.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "features/daily/screens/DailyChallengeStarGroup.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessageFlyout.h"
#include "ui/windows/OneAtATime.h"
#include "words/board/WGGameplayMessage.h"
#include "words/board/WordRegion.h"
#include "words/input/Pan.h"
#include "words/streak/GoldenMultiplierManager.h"

#include <algorithm>

DESCRIBE(DailyChallengeStarBar, Component) {
  // The code below uses these parts without testing each one, so the scene has to supply them all.
  REQUIRED(title, progress_bar_group, progress_bar_image, progress_bar, starGroup, starMoldkit);
}

static void Show(const Ref<SceneObject>& group, bool shown) {
  // A group may be absent from the scene, and is then passed over.
  if (group) group->SetActive(shown);
}

WGDailyChallengeMainController* WGDailyChallengeMainController::SpecificInstance() {
  // The cast gives null for an ordinary controller as well as for none, so callers must test the
  // result.
  return dynamic_cast<WGDailyChallengeMainController*>(instance());
}

// ---- start ----

void WGDailyChallengeMainController::OnStartLogic() {
  if (!WGDailyChallengeManager::PlayingChallenge()) return;
  MainController::OnStartLogic();  // only its music
  WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  gameLevel = manager.CurrentLevel().gameLevel;
  bar_ = object()->GetBelow<DailyChallengeStarBar>();
  gameplayMessage = object()->GetBelow<WGGameplayMessage>();
  WordRegion* const board = WordRegion::instance();
  Pan* const wheel = Pan::instance();
  // Wheel, board, bar and level are needed together; if one is absent, the player is taken back
  // instead of being left in half a level.
  if (!gameLevel || !bar_ || !board || !wheel) return FailedLoadingLevelData();

  // The stars must be in place before the bar is updated, as that ends in setting up the same
  // group.
  bar_->starGroup->PlaceStars(bar_->starMoldkit, manager.StarThresholds());
  UpdateProgressBar(0);
  // Added before the board loads, so that the completion is not missed if loading ends at once.
  board->addOnLevelLoadCompleteAction(wheel, &Pan::EnablePan);
  wheel->Load(gameLevel);
  // The validity check compares points with completed words, so it is handed to the board to run
  // with its loading rather than called here.
  board->Load(gameLevel, {this, &WGDailyChallengeMainController::CheckDailyChallengeValidity});
  if (auto* const events = WordGameEventsController::Instance()) events->OnDailyChallengeInit();
  ShowSurroundings();
  StartRoutine(ExplainSun());
  Scenes::loaded.AddOnce(&manager, &WGDailyChallengeManager::OnAnotherScene);
}

Routine WGDailyChallengeMainController::ExplainSun() {
  constexpr std::string_view kExplained = "dc_sun_explained";
  if (CKeystash::GetBool(kExplained)) co_return;
  // A finger on the wheel would send it away unread, and so would the next window: those that a day
  // begins with follow one another.
  const auto busy = [] { return OneAtATime::MustWait() || Input::pointerDown(); };
  // The screen must be free both before and after a pause of one second. If a window or a finger
  // has come by the end of it, the waiting starts again.
  do {
    co_await While(busy);
    co_await Seconds(1);
  } while (busy());
  // Noted before it is told, so that it is not told a second time.
  CKeystash::SetBool(kExplained, true);
  WGMessageFlyout::Tell(Localization::Localize(
      "dc_help_pointer", "Find the word with the sun or moon first, or it moves on."));
}

void WGDailyChallengeMainController::ShowSurroundings() {
  using enum GameId;
  Show(extra_words_group, Games{Lexomire, Pocketril, Emberlin, Savorleaf}.HasRunning());
  Show(levelNameGroup, false);
  // The two groups have opposite conditions, so one takes the place of the other.
  Show(goldenApplesGroup, !GoldenMultiplierManager::IsAvaialable());
  Show(goldenMultiplierGroup, GoldenMultiplierManager::IsAvaialable());
  topRightInfoText = bar_->title;
  topRightInfoText->SetText(WGDailyChallengeManagerHelper::MorningChallengeAvailableNow()
                                ? WGDailyChallengeManagerHelper::GetLocMorningChallenge()
                                : WGDailyChallengeManagerHelper::GetLocEveningChallenge());
}

void WGDailyChallengeMainController::CheckDailyChallengeValidity() {
  const WordRegion* const board = WordRegion::instance();
  DailyChallengeGameLevel& level = WGDailyChallengeManager::Instance()->CurrentLevel();
  // Points should come with at least one completed word. A new level with no points, or a resumed
  // one with a word on the board, passes.
  if (!board || level.points == 0 || !board->GetCompletedWords().empty()) return;
  Log::Warning("Catching attempted exploit and shutting it down");
  // The three go back together. If only the points did, an index of 2 would still ask for the
  // third threshold, and the first two stars could not be earned again.
  level.points = level.stars = level.progressDefinitionsIndex = 0;
  UpdateProgressBar(0);
}

// The screen may still be fading in, and takes no other scene until it has.
static Routine LeaveWithMessage() {
  co_await While([] { return MetaGame().IsLoadingScene(); });
  WGDailyChallengeManager::Instance()->ReturnToLobby(&WGDailyChallengeManager::ShowUnavailable);
}

void WGDailyChallengeMainController::FailedLoadingLevelData() {
  StartRoutine(LeaveWithMessage());
}

// ---- play ----

SceneObject* WGDailyChallengeMainController::GetProgressBarGroup() const {
  return bar_ ? bar_->progress_bar_group.get() : nullptr;
}

SceneObject* WGDailyChallengeMainController::NextStar() const {
  if (!bar_) return nullptr;
  const SceneObject& particleDestinations = *bar_->starGroup->object();
  const size_t next = WGDailyChallengeManager::Instance()->CurrentLevel().progressDefinitionsIndex;
  // Once all stars are earned the index is past the end, and the last star is used: with three
  // stars, index 3 gives child 2.
  return particleDestinations.child(std::min(next, particleDestinations.children().size() - 1));
}

void WGDailyChallengeMainController::UpdateProgressBar(float delay) {
  WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  const float progress = manager.GetProgressPercentage();
  SceneObject* const fill = bar_->progress_bar;
  // Only the width follows the progress: a full width of 400 at 0.25 becomes 100.
  const Vec2 size{bar_->progress_bar_image->width() * progress, fill->height()};
  Tween::Size(fill, size, 0.3f).SetDelay(delay);
  // Progress must exceed the target, not just reach it. With a threshold of 50 in a level of 12
  // words, 6 points give no star and 7 do. One call gives at most one star.
  if (progress <= manager.GetNextProgressTarget()) return ShowStars();
  // The star is counted and saved at once, while its picture and sound wait for the delay, so
  // leaving during the flight does not lose it.
  manager.HandleStarProgress();
  Tween::Delay(this, delay, [this] {
    ShowStars();
    PlaySound("DailyStar");
  });
}

void WGDailyChallengeMainController::ShowStars() {
  bar_->starGroup->Setup(WGDailyChallengeManager::Instance()->CurrentLevel().stars);
}

void WGDailyChallengeMainController::ShowMessage(std::string_view message) {
  if (gameplayMessage) gameplayMessage->ShowMessage(message);
}

void WGDailyChallengeMainController::SetHintsUsed(int value) {
  // The value is a new total, while the level adds up differences: going from 2 to 3 adds 1. The
  // old total must be read before the base class takes the new one.
  WGDailyChallengeManager::Instance()->CurrentLevel().regularHintsUsed += value - HintsUsed();
  MainController::SetHintsUsed(value);
}

void WGDailyChallengeMainController::SetHintsUsedPicker(int value) {
  // The same order holds here, with a separate count for picked hints.
  WGDailyChallengeManager::Instance()->CurrentLevel().pickerHintsUsed += value - HintsUsedPicker();
  MainController::SetHintsUsedPicker(value);
}

// ---- end ----

// What was earned, goals and stars are settled in one frame, so that none of them counts a level
// twice. No event plays its part at the end, and the day may be over soon.
void WGDailyChallengeMainController::OnSolved() {
  isGameComplete = true;
  WordRegion::instance()->NotifyLevelComplete(gameLevel);
  // The hooks run before the manager completes the challenge, so they still meet the state from
  // before that step.
  DailyHooks::Get().levelCompleted.Run();
  WGDailyChallengeManager::Instance()->OnChallengeCompleted();
}

void WGDailyChallengeMainController::HelpHasWon(const Decimal& worth) {
  WGDailyChallengeManager::Instance()->CurrentLevel().HelpHasWon(worth);
}

void WGDailyChallengeMainController::OnComplete() {
  onLevelComplete();
  if (auto* const events = WordGameEventsController::Instance())
    events->OnDailyChallengeLevelComplete();
  // The pause runs in real time, so a changed game speed does not stretch it.
  Tween::Delay(this, 1.75f, {this, &WGDailyChallengeMainController::ShowLevelComplete})
      .InRealTime();
}

void WGDailyChallengeMainController::ShowLevelComplete() {
  if (!WGDailyChallengeManager::PlayingChallenge()) return;  // the player has left meanwhile
  MetaGame().ShowWindow("WGDailyChallengeLevelComplete");
  bar_->progress_bar_group->SetActive(false);
  if (WGDailyChallengeManagerHelper::MorningChallengeAvailableNow())
    WGGenericNotificationsManager::CancelDailyChallengeNotification();
}

void WGDailyChallengeMainController::OnLevelClearClosed() {
  WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  // With levels left, the same kind of scene is loaded again for the next one; otherwise the lobby
  // opens with the challenge popup. The ad call follows in both cases.
  if (manager.CurrentChallengeComplete())
    manager.ReturnToLobby([] { MetaGame().ShowPanelryMonolith<WGDailyChallengeV2Popup>(); });
  else
    MetaGame().LoadScene(SceneType::Game, false);
  AdsUIController::ShowBetweenLevels();
}

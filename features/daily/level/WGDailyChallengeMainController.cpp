#include "features/daily/level/WGDailyChallengeMainController.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "device/notifications/WGGenericNotificationsManager.h"
#include "economy/ads/AdsUIController.h"
#include "engine/data/Log.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/EventSound.h"
#include "features/daily/DailyHooks.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "features/daily/screens/DailyChallengeStarGroup.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "words/board/WGGameplayMessage.h"
#include "words/board/WordRegion.h"
#include "words/input/Pan.h"
#include "words/streak/GoldenMultiplierManager.h"

#include <algorithm>

using This = WGDailyChallengeMainController;
using Bar = DailyChallengeStarBar;
using Manager = WGDailyChallengeManager;
using Helper = WGDailyChallengeManagerHelper;

static const auto described = Describe<Bar, Component>("DailyChallengeStarBar")
                                  .Required("title", &Bar::title)
                                  .Required("progress_bar_group", &Bar::progress_bar_group)
                                  .Required("progress_bar_image", &Bar::progress_bar_image)
                                  .Required("progress_bar", &Bar::progress_bar)
                                  .Required("starGroup", &Bar::starGroup)
                                  .Required("starMoldkit", &Bar::starMoldkit);

static void Show(const Ref<SceneObject>& group, bool shown) {
  if (group) group->SetActive(shown);
}

This* This::SpecificInstance() {
  return dynamic_cast<This*>(instance());
}

// ---- start ----

void This::OnStartLogic() {
  if (!Manager::PlayingChallenge()) return;
  MainController::OnStartLogic();  // only its music
  Manager& manager = *Manager::Instance();
  gameLevel = manager.CurrentLevel().gameLevel;
  bar_ = object()->GetBelow<Bar>();
  gameplayMessage = object()->GetBelow<WGGameplayMessage>();
  WordRegion* const board = WordRegion::instance();
  Pan* const wheel = Pan::instance();
  if (!gameLevel || !bar_ || !board || !wheel) return FailedLoadingLevelData();

  bar_->starGroup->PlaceStars(bar_->starMoldkit, manager.StarThresholds());
  UpdateProgressBar(0);
  board->addOnLevelLoadCompleteAction(wheel, &Pan::EnablePan);
  wheel->Load(gameLevel);
  board->Load(gameLevel, {this, &This::CheckDailyChallengeValidity});
  if (auto* const events = WordGameEventsController::Instance()) events->OnDailyChallengeInit();
  ShowSurroundings();
  Scenes::activeChanged.AddOnce(&manager, &Manager::OnSceneChanged);
}

void This::ShowSurroundings() {
  using enum GameId;
  Show(extra_words_group, Games{Lexomire, Pocketril, Emberlin, Savorleaf}.HasRunning());
  Show(levelNameGroup, false);
  Show(goldenApplesGroup, !GoldenMultiplierManager::IsAvaialable());
  Show(goldenMultiplierGroup, GoldenMultiplierManager::IsAvaialable());
  topRightInfoText = bar_->title;
  topRightInfoText->SetText(Helper::MorningChallengeAvailableNow()
                                ? Helper::GetLocMorningChallenge()
                                : Helper::GetLocEveningChallenge());
}

void This::CheckDailyChallengeValidity() {
  const WordRegion* const board = WordRegion::instance();
  DailyChallengeGameLevel& level = Manager::Instance()->CurrentLevel();
  if (!board || level.points == 0 || !board->GetCompletedWords().empty()) return;
  Log::Warning("Catching attempted exploit and shutting it down");
  level.points = level.stars = level.progressDefinitionsIndex = 0;
  UpdateProgressBar(0);
}

// The screen may still be fading in, and takes no other scene until it has.
static Routine LeaveWithMessage() {
  co_await While([] { return MetaGame().IsLoadingScene(); });
  Manager::Instance()->ReturnToLobby(&Manager::ShowUnavailable);
}

void This::FailedLoadingLevelData() {
  StartRoutine(LeaveWithMessage());
}

// ---- play ----

SceneObject* This::GetProgressBarGroup() const {
  return bar_ ? bar_->progress_bar_group.get() : nullptr;
}

SceneObject* This::NextStar() const {
  if (!bar_) return nullptr;
  const SceneObject& particleDestinations = *bar_->starGroup->object();
  const size_t next = Manager::Instance()->CurrentLevel().progressDefinitionsIndex;
  return particleDestinations.child(std::min(next, particleDestinations.children().size() - 1));
}

void This::UpdateProgressBar(float delay) {
  Manager& manager = *Manager::Instance();
  const float progress = manager.GetProgressPercentage();
  SceneObject* const fill = bar_->progress_bar;
  const Vec2 size{bar_->progress_bar_image->width() * progress, fill->height()};
  Tween::Size(fill, size, 0.3f).SetDelay(delay);
  if (progress <= manager.GetNextProgressTarget()) return ShowStars();
  manager.HandleStarProgress();
  Tween::Delay(this, delay, [this] {
    ShowStars();
    PlayEventSound("DailyStar");
  });
}

void This::ShowStars() {
  bar_->starGroup->Setup(Manager::Instance()->CurrentLevel().stars);
}

void This::ShowMessage(std::string_view message) {
  if (gameplayMessage) gameplayMessage->ShowMessage(message);
}

void This::SetHintsUsed(int value) {
  Manager::Instance()->CurrentLevel().regularHintsUsed += value - HintsUsed();
  MainController::SetHintsUsed(value);
}

void This::SetHintsUsedPicker(int value) {
  Manager::Instance()->CurrentLevel().pickerHintsUsed += value - HintsUsedPicker();
  MainController::SetHintsUsedPicker(value);
}

// ---- end ----

// Goals, events and stars are settled in one frame, so that none of them counts a level twice.
void This::OnComplete() {
  if (std::exchange(isGameComplete, true)) return;
  onLevelComplete();
  DailyHooks::Get().levelCompleted.Run();
  if (auto* const events = WordGameEventsController::Instance())
    events->OnDailyChallengeLevelComplete();
  Manager::Instance()->OnChallengeCompleted();
  Tween::Delay(this, 1.75f, {this, &This::ShowLevelComplete}).InRealTime();
}

void This::ShowLevelComplete() {
  if (!Manager::PlayingChallenge()) return;  // the player has left meanwhile
  MetaGame().ShowWindow("WGDailyChallengeLevelComplete", false);
  bar_->progress_bar_group->SetActive(false);
  if (Helper::MorningChallengeAvailableNow())
    WGGenericNotificationsManager::CancelDailyChallengeNotification();
}

void This::OnLevelClearClosed() {
  Manager& manager = *Manager::Instance();
  if (manager.CurrentChallengeComplete())
    manager.ReturnToLobby([] { MetaGame().ShowPanelryMonolith<WGDailyChallengeV2Popup>(false); });
  else
    MetaGame().LoadScene(SceneType::Game, false);
  if (const auto* const ads = AdsUIController::Instance())
    ads->ShowInterstitial(InterstitialContext::OnLevelComplete);
}

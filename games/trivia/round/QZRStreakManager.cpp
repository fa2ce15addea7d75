/*
 * Keeps the streak in the key store and raises it when the round reports a right answer. OnStart
 * watches for scene changes, and each game scene with a round gets a listener for its answers.
 * Changes go through SetCurrentStreak, but only BreakStreak and AddHackedStreaks post the update
 * themselves.
 */
#include "games/trivia/round/QZRStreakManager.h"

#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/scenes/SceneDictator.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/round/QZRMainController.h"

#include <algorithm>

DESCRIBE(QZRStreakManager, Component) {}
static const GameManager<QZRStreakManager> streakManager(kTrivia, "QZRStreakManager", 40);

int QZRStreakManager::currentStreak() {
  return CKeystash::GetInt(streakKey);
}

void QZRStreakManager::SetCurrentStreak(int streak) {
  CKeystash::SetInt(streakKey, streak);
}

// Caps the result at maxStreak: with a cap of 10, 9 plus 3 gives 10. A stored streak above the cap
// drops to it on the next raise.
static void Raise(int amount) {
  QZRStreakManager::SetCurrentStreak(
      std::min(QZREcon::Get().maxStreak, QZRStreakManager::currentStreak() + amount));
}

static void TellCounters() {
  NotificationCenter::DefaultCenter()->PostNotification(QZRStreakManager::Instance(),
                                                        QZRStreakManager::ON_STREAK_UPDATE);
}

void QZRStreakManager::OnStart() {
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &QZRStreakManager::OnSceneChanged);
  // Run by hand for the scene that is already active, since its load may have come before the
  // subscription.
  OnSceneChanged(MetaGame().getActiveSceneType());
}

// The list of listeners goes with its scene.
void QZRStreakManager::OnSceneChanged(SceneType next) {
  if (auto* const round = QZRMainController::Instance(); round && next == SceneType::Game)
    round->OnQuestionAnswered.AddOnce(this, &QZRStreakManager::OnQuestionAnswered);
}

// The counter follows when the spark from the answer reaches it.
void QZRStreakManager::OnQuestionAnswered(bool correct) {
  // A wrong answer leaves the streak alone; BreakStreak is what resets it.
  if (correct) Raise(1);
}

void QZRStreakManager::BreakStreak() {
  // Read before the reset, or tracking would be told 0.
  const int lost = currentStreak();
  SetCurrentStreak(0);
  TellCounters();
  if (QZRQuizProgress* const quiz = QZRMainController::getCurrentGame())
    quiz->InjectTrackingInfo("Broken Streak", lost);
}

int QZRStreakManager::AddHackedStreaks(int amount) {
  Raise(amount);
  TellCounters();
  return currentStreak();
}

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

using This = QZRStreakManager;

static const auto described = Describe<This, Component>("QZRStreakManager");
static const GameManager<This> manager(kTrivia, "QZRStreakManager", 40);

int This::currentStreak() {
  return CKeystash::GetInt(streakKey);
}

void This::SetCurrentStreak(int streak) {
  CKeystash::SetInt(streakKey, streak);
}

static void Raise(int amount) {
  This::SetCurrentStreak(std::min(QZREcon::Get().maxStreak, This::currentStreak() + amount));
}

static void TellCounters() {
  NotificationCenter::DefaultCenter()->PostNotification(This::Instance(), This::ON_STREAK_UPDATE);
}

void This::OnStart() {
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &This::OnSceneChanged);
  OnSceneChanged(MetaGame().getActiveSceneType());
}

// The list of listeners goes with its scene.
void This::OnSceneChanged(SceneType next) {
  if (auto* const round = QZRMainController::Instance(); round && next == SceneType::Game)
    round->OnQuestionAnswered.AddOnce(this, &This::OnQuestionAnswered);
}

// The counter follows when the spark from the answer reaches it.
void This::OnQuestionAnswered(bool correct) {
  if (correct) Raise(1);
}

void This::BreakStreak() {
  const int lost = currentStreak();
  SetCurrentStreak(0);
  TellCounters();
  if (QZRQuizProgress* const quiz = QZRMainController::getCurrentGame())
    quiz->InjectTrackingInfo("Broken Streak", lost);
}

int This::AddHackedStreaks(int amount) {
  Raise(amount);
  TellCounters();
  return currentStreak();
}

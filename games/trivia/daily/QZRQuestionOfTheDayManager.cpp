/*
 * Runs the question of the day from its offer to its prize, and sets the reminder for it. Play
 * marks the run and loads the game scene, OnAnswered shows the window for a right or wrong answer,
 * CollectReward pays, and Complete returns to the lobby. The entry type is static and outlasts a
 * scene, so Abandon resets it whenever the lobby loads.
 */
#include "games/trivia/daily/QZRQuestionOfTheDayManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Clock.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/daily/QotdScreens.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRCategorySelectionInfo.h"
#include "games/trivia/round/QZRMainController.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/windows/StartPopups.h"

static constexpr std::string_view kQuestionOfTheDayPrize = "question of the day";

DESCRIBE(QZRQuestionOfTheDayManager, Component) {}
static const GameManager<QZRQuestionOfTheDayManager> questionOfTheDayManager(
    kTrivia, "QZRQuestionOfTheDayManager", 56);
static const StartPopup reminder(kTrivia, 260, [](Arrival&) {
  if (QZRQuestionOfTheDayManager::Instance()) QZRQuestionOfTheDayManager::Instance()->CheckQOTD();
});
static const Step facts(kTrivia, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  if (QZRQuestionOfTheDayManager::Instance())
    facts.Set("EA Question of the Day", QZRQuestionOfTheDayManager::Instance()->IsPlaying());
});

void QZRQuestionOfTheDayManager::InitKestrelSingleton() {
  Status.LoadFromJSON();
  // Catches every way back to the lobby, also that of a player who left in the middle of the
  // question.
  SceneDictator::Instance()->OnSceneLoaded.Add(this, [this](SceneType scene) {
    if (scene == SceneType::Lobby) Abandon();
  });
}

bool QZRQuestionOfTheDayManager::IsFeatureEnabled() {
  // A negative unlock level turns the feature off for everyone, while 0 opens it from level 0 on.
  // Any language but English turns it off too.
  return QZREcon::Get().qotdEcon.unlockLevel >= 0 && MetaGame().GetCurrentLanguage() == "en";
}

static bool Unlocked() {
  return QZRQuestionOfTheDayManager::IsFeatureEnabled() &&
         App::Player()->level() >= QZREcon::Get().qotdEcon.unlockLevel;
}

bool QZRQuestionOfTheDayManager::IsEligible() {
  // A player who has already played today may still enter if a kept daily quiz is waiting for him.
  return Unlocked() && (!Status.PlayedToday() || KeptQuiz::DailyWaits());
}

QZRCategorySelectionInfo QZRQuestionOfTheDayManager::GetRandomSubCategory() {
  return {std::string(QZRMainController::kQotdSubCategory)};
}

QZRReward QZRQuestionOfTheDayManager::GetReward(bool isBonus) {
  const QZRQotdEcon& econ = QZREcon::Get().qotdEcon;
  return isBonus ? econ.bonusReward : econ.normalReward;
}

// ---- a run ----

void QZRQuestionOfTheDayManager::Play() {
  // Both marks are set before the load, so that the game scene starts with them in place.
  QZRMainController::_entryType = QZRMainControllerEntry::questionOfTheDay;
  Status.Begin();
  MetaGame().LoadScene(SceneType::Game, false);
}

// By the day of the question, though it is taken on a later one.
static WonPrize PrizeOf(const QZRReward& reward) {
  const char* const thing = reward.rewardType == QZRReward::GEM ? "gems_won" : "credits";
  // Reads the saved status, so the finishing time has to be saved before a prize is built. Owe and
  // CollectReward both come through here and get the same `once` for the same question: its name,
  // the thing won and the local day on which it was finished.
  QZRQotdStatus last;
  last.LoadFromJSON();
  return {.id = std::string(kQuestionOfTheDayPrize),
          .wonIn = "QUESTION OF THE DAY",
          .source = "Question of the Day Event",
          .things = {{thing, reward.rewardAmount}},
          .once = Concat(kQuestionOfTheDayPrize, " ", thing, " ",
                         Clock::ToLocal(last.LastFinishedTime).Format("yyyy-MM-dd"))};
}

void QZRQuestionOfTheDayManager::Owe(bool bonus) {
  Winnings::KeepNext(PrizeOf(GetReward(bonus)));
}

void QZRQuestionOfTheDayManager::OnAnswered(bool right, bool isBonus) {
  if (!right) {
    MetaGame().ShowPanelryMonolith<QZRQotdIncorrectPopup>();
    return;
  }
  if (auto* const popup = MetaGame().ShowPanelryMonolith<QZRQotdRewardPopup>())
    popup->Init(GetReward(isBonus), isBonus);
}

void QZRQuestionOfTheDayManager::CollectReward(const QZRReward& reward) {
  Winnings::Pay(PrizeOf(reward));
}

void QZRQuestionOfTheDayManager::Complete() {
  if (QZRMainController::Instance()) QZRMainController::Instance()->CheckShouldShowLowGems();
  // Clears only the flag; the entry type returns to normal when the lobby has loaded and Abandon
  // runs.
  Status.playing = false;
  MetaGame().LoadScene(SceneType::Lobby, false);
}

// Else the next quiz would be taken for the question of the day.
void QZRQuestionOfTheDayManager::Abandon() {
  Status.playing = false;
  if (QZRMainController::_entryType == QZRMainControllerEntry::questionOfTheDay)
    QZRMainController::_entryType = QZRMainControllerEntry::normal;
}

// ---- calling the player ----

void QZRQuestionOfTheDayManager::CheckLPN() {
  const DateTime today = QZRQotdStatus::ReminderTime();
  // Cancelled before the check below, so a player whose game no longer offers the question also
  // loses a reminder set earlier.
  QZRQotdStatus::CancelReminder();
  if (!Unlocked()) return;  // nobody is called to what his game does not show
  // Once today's time has passed the reminder moves on a day. If it is due at 18:00, a call at
  // 17:00 sets it for today and one at 19:00 for tomorrow at 18:00.
  QZRQotdStatus::Remind(DateTimeCheat::Now() > today ? today.AddDays(1) : today,
                        "Question of the Day", "Question of the Day is now available!",
                        "Question of the Day");
  Status.SaveToJSON();
}

void QZRQuestionOfTheDayManager::ShowQOTDPopup() {
  MetaGame().ShowPanelryMonolith<QZRQotdPopup>();
}

#include "games/trivia/daily/QZRQuestionOfTheDayManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/daily/QotdScreens.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/round/QZRCategorySelectionInfo.h"
#include "games/trivia/round/QZRMainController.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/windows/StartPopups.h"

using This = QZRQuestionOfTheDayManager;
using Round = QZRMainController;

// The day is gone once it is won, so a reward is owed from its answer until it is collected.
static constexpr std::string_view kOwedKey = "qzr_qotd_owed";
static constexpr std::string_view kSource = "Question of the Day Event";

static const auto described = Describe<This, Component>("QZRQuestionOfTheDayManager");
static const GameManager<This> manager(kTrivia, "QZRQuestionOfTheDayManager", 56);
static const StartPopup reminder(kTrivia, StartPopups::QuestionOfTheDay, [](Arrival&) {
  if (This::Instance()) This::Instance()->CheckQOTD();
});
static const Step facts(kTrivia, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  if (This::Instance()) facts.Set("EA Question of the Day", This::Instance()->IsPlaying());
});

void This::InitKestrelSingleton() {
  Status.LoadFromJSON();
  PayUncollected();
  SceneDictator::Instance()->OnSceneLoaded.Add(this, [this](SceneType scene) {
    if (scene == SceneType::Lobby) Abandon();
  });
}

bool This::IsFeatureEnabled() {
  return QZREcon::Get().qotdEcon.unlockLevel >= 0 && MetaGame().GetCurrentLanguage() == "en";
}

static bool Unlocked() {
  return This::IsFeatureEnabled() && App::Player()->level() >= QZREcon::Get().qotdEcon.unlockLevel;
}

bool This::IsEligible() const {
  return Unlocked() && !Status.PlayedToday();
}

QZRCategorySelectionInfo This::GetRandomSubCategory() {
  return {std::string(Round::kQotdSubCategory)};
}

QZRReward This::GetReward(bool isBonus) {
  const QZRQotdEcon& econ = QZREcon::Get().qotdEcon;
  return isBonus ? econ.bonusReward : econ.normalReward;
}

// ---- a run ----

void This::Play() {
  Round::_entryType = QZRMainControllerEntry::questionOfTheDay;
  Status.Begin();
  MetaGame().LoadScene(SceneType::Game, false);
}

void This::OnAnswered(bool right, bool isBonus) {
  if (!right) {
    MetaGame().ShowPanelryMonolith<QZRQotdIncorrectPopup>(false);
    return;
  }
  CKeystash::SetBool(kOwedKey, isBonus);
  if (auto* const popup = MetaGame().ShowPanelryMonolith<QZRQotdRewardPopup>(false))
    popup->Init(GetReward(isBonus), isBonus);
}

void This::CollectReward(const QZRReward& reward) {
  Player& player = *App::Player();
  CKeystash::DeleteKey(kOwedKey);
  if (reward.rewardType == QZRReward::GEM) {
    player.AddGems(reward.rewardAmount, kSource);
    player.TrackNonCoinReward(kSource, {}, "Gems", ToText(reward.rewardAmount));
  } else {
    player.AddCredits(reward.rewardAmount, kSource);
  }
  player.SaveState();
}

void This::PayUncollected() {
  if (CKeystash::HasKey(kOwedKey)) CollectReward(GetReward(CKeystash::GetBool(kOwedKey)));
}

void This::Complete() {
  if (Round::Instance()) Round::Instance()->CheckShouldShowLowGems();
  Status.playing = false;
  MetaGame().LoadScene(SceneType::Lobby, false);
}

// Else the next quiz would be taken for the question of the day.
void This::Abandon() {
  Status.playing = false;
  if (Round::_entryType == QZRMainControllerEntry::questionOfTheDay)
    Round::_entryType = QZRMainControllerEntry::normal;
  PayUncollected();
}

// ---- calling the player ----

void This::CheckLPN() {
  const DateTime today = QZRQotdStatus::ReminderTime();
  QZRQotdStatus::CancelReminder();
  if (!Unlocked()) return;  // nobody is called to what his game does not show
  QZRQotdStatus::Remind(DateTimeCheat::Now() > today ? today.AddDays(1) : today,
                        "Question of the Day", "Question of the Day is now available!",
                        "Question of the Day");
  Status.SaveToJSON();
}

void This::CheckQOTDGameplayStatus() {
  if (IsEligible()) ShowQOTDPopup();
}

void This::ShowQOTDPopup() {
  MetaGame().ShowPanelryMonolith<QZRQotdPopup>(false);
}

/*
 * Holds the tutorial's state and ties its steps to the rest of the game. The static entries add
 * the helper to the game scene, offer the steps on arrival and answer the hooks for letters and
 * stage. HandleLobbyTutorialClicked sets both flags, the end of the board's window clears
 * GameplayTutorialActive, the calendar's last button clears TutorialActive, and an abort clears
 * both.
 */
#include "features/daily/tutorial/DailyChallengeTutorialManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Log.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "features/daily/tutorial/DailyChallengeTutorialCalendarHelper.h"
#include "features/daily/tutorial/DailyChallengeTutorialGameplayWindow.h"
#include "features/daily/tutorial/DailyChallengeTutorialLobbyHelper.h"
#include "ui/stage/StageHooks.h"
#include "ui/windows/StartPopups.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LevelHooks.h"

DESCRIBE(DailyChallengeTutorialManager, Component) {}

static const SceneManagers::Entry helper(kWordGames, "DailyChallengeTutorial", {SceneType::Game},
                                         140, [](SceneObject& object) {
                                           object.Add<DailyChallengeTutorialGameplayHelper>();
                                         });

static const StartPopup inLobby(kWordGames, 60, [](Arrival& arrival) {
  if (arrival.inGame || !DailyChallengeTutorialManager::Instance()) return;
  DailyChallengeTutorialManager::Instance()->TryShowLobbyTutorial();
  arrival.EndList();
});

static const StartPopup inLevel(kWordGames, 70, [](Arrival& arrival) {
  // Unlike the lobby's entry, this one lets the list go on unless the tutorial is active and a
  // daily challenge is being played.
  if (!DailyChallengeTutorialManager::IsActive() || !WGDailyChallengeManager::PlayingChallenge())
    return;
  DailyChallengeTutorialManager::Instance()->ShowGameplayTutorial();
  arrival.EndList();
});

static std::optional<std::vector<bool>> AllowedLetters(int, int count,
                                                       const std::vector<std::string>& letters,
                                                       const std::vector<int>& indexes) {
  const DailyChallengeTutorialManager* const tutorial = DailyChallengeTutorialManager::Instance();
  if (!tutorial || !tutorial->GameplayTutorialActive) return std::nullopt;
  return tutorial->GetAllowedLettersForPan(count, letters, indexes);
}
static const Answer letters(kWordGames, LevelHooks::Get().challengeTutorialLetters, AllowedLetters);

static const Answer dailyChallengeTutorialStage(kWordGames, StageHooks::Get().dailyTutorial, [] {
  using enum StageHooks::DailyTutorial;
  // The usual course of answers is Off, OnTheBoard from the tap in the lobby, Active once the
  // board's window has closed, and Off again after the calendar.
  if (!DailyChallengeTutorialManager::IsActive()) return Off;
  return DailyChallengeTutorialManager::Instance()->GameplayTutorialActive ? OnTheBoard : Active;
});

// ---- whom it is for ----

bool DailyChallengeTutorialManager::HasSeenTutorial() {
  // kBegun is 2, above kFinished, so a tutorial that was started and dropped counts as seen too.
  return App::Player()->properties->DailyChallengeTutorialStatus > kNotSeen;
}

bool DailyChallengeTutorialManager::HasAnyDailyChallengeProgress() {
  return App::Player()->dcStars > 0 || App::Player()->properties->LifetimeDCHints > 0 ||
         !WGDailyChallengeManager::Instance()->GetLifetimeMonthlyZootiles().empty();
}

bool DailyChallengeTutorialManager::HasPlayedDailyChallenge30Days() {
  const DateTime last = WGDailyChallengeManager::Instance()->LastPlayedDailyChallenge();
  // Earliest is taken as no known day, and then stars in the month's history decide. Otherwise a
  // play exactly 30 days ago still counts and one 31 days ago does not.
  if (last == DateTime::Earliest())
    return WGDailyChallengeManager::Instance()->MonthHistory.stars > 0;
  return (DateTimeCheat::Now() - last).totalDays() <= 30;
}

// ---- its course ----

static void Store(DailyChallengeTutorialManager::Status status) {
  App::Player()->properties->DailyChallengeTutorialStatus = status;
  App::Player()->properties->Save(true);
}

static void ShowLobbyStep() {
  MetaGame().ShowPanelryMonolith<DailyChallengeTutorialLobbyHelper>();
}

void DailyChallengeTutorialManager::TryShowLobbyTutorial() {
  if (PlayerShouldSeeTutorial()) ShowLobbyStep();
}

void DailyChallengeTutorialManager::HandleLobbyTutorialClicked() {
  // Set before Play, so that whatever asks while the level is being set up already gets the
  // tutorial's answers.
  TutorialActive = GameplayTutorialActive = true;
  GameplayTutorialStep = 1;
  Store(kBegun);
  WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  manager.Choose(-1, WGDailyChallengeManagerHelper::MorningChallengeAvailableNow());
  // If the level does not start, no later step would end the tutorial, so the flags are taken back
  // here. The record keeps kBegun.
  if (!manager.Play()) HandleGameplayTutorialAborted();
}

void DailyChallengeTutorialManager::ShowGameplayTutorial() {
  if (!SceneDictator::IsInGameScene()) return;
  if (!GetGameplayHelper())
    return Log::Error("Could not find DailyChallengeTutorialGameplayHelper in game scene!");
  GetGameplayHelper()->ShowFirstWord();
}

void DailyChallengeTutorialManager::HandlePreviousChallengesPrompted() {
  TutorialActive = false;
  Store(kFinished);
}

// This stores kBegun whatever the record held, even kFinished, which is why CheckHomeClick and the
// calendar helper look at TutorialActive first.
void DailyChallengeTutorialManager::HandleGameplayTutorialAborted() {
  TutorialActive = GameplayTutorialActive = false;
  Store(kBegun);
}

void DailyChallengeTutorialManager::CheckHomeClick() {
  if (TutorialActive && WGDailyChallengeManager::PlayingChallenge())
    HandleGameplayTutorialAborted();
}

DailyChallengeTutorialGameplayHelper* DailyChallengeTutorialManager::GetGameplayHelper() {
  return DailyChallengeTutorialGameplayHelper::Instance();
}

DailyChallengeTutorialCalendarHelper* DailyChallengeTutorialManager::GetCalendarHelper() {
  return Scenes::FindFirst<DailyChallengeTutorialCalendarHelper>();
}

// ---- its level ----

std::shared_ptr<GameLevel> DailyChallengeTutorialManager::GetGameLevel() {
  const auto level = std::make_shared<GameLevel>();
  level->word = "H|I|N|T";
  // The order matters: GetSunMoonWordIndex counts in this list from 0, so IN is 1 and TIN is 4.
  // actualWordCount has to match the number of words here.
  level->answers = "HI|IN|IT|HIT|TIN|HINT";
  level->actualWordCount = 6;
  level->SetLevelName("dctutorial");
  return level;
}

DailyChallengeGameLevel DailyChallengeTutorialManager::GetDailyChallengeGameLevel() {
  DailyChallengeGameLevel level(false);
  level.gameLevel = GetGameLevel();
  return level;
}

int DailyChallengeTutorialManager::GetSunMoonWordIndex() const {
  constexpr int kIn = 1, kTin = 4;
  return GameplayTutorialStep < 2 ? kIn : GameplayTutorialStep == 2 ? kTin : -1;
}

// Up to step 2 the result has one flag for each entry of indexes, in their order; from step 3 on
// it has lettersSize flags, all true. With the letters H, I, N, T and indexes 0 to 3, step 1 gives
// false, true, true, false, and step 2 allows T as well. An index outside lettersArray throws.
std::vector<bool> DailyChallengeTutorialManager::GetAllowedLettersForPan(
    int lettersSize, const std::vector<std::string>& lettersArray,
    const std::vector<int>& indexes) const {
  if (GameplayTutorialStep > 2) return std::vector<bool>(lettersSize, true);
  const std::string_view word = GameplayTutorialStep < 2 ? "IN" : "TIN";
  std::vector<bool> allowed;
  for (const int index : indexes) allowed.push_back(Contains(word, lettersArray.at(index)));
  return allowed;
}

// ---- for the debug page ----

void DailyChallengeTutorialManager::QAHACK_StartTutorial() {
  if (!MetaGame().supportsDailyChallengeTutorial() || !WGDailyChallengeManager::Instance()) return;
  if (!Instance())
    SceneObject::Make("DailyChallengeTutorialManager")->Add<DailyChallengeTutorialManager>();
  // Goes straight to the lobby's step, past PlayerShouldSeeTutorial, which refuses every player.
  ShowLobbyStep();
}

void DailyChallengeTutorialManager::QAHACK_SKIPTUTORIAL() {
  if (auto* const step = Scenes::FindFirst<DailyChallengeTutorialLobbyHelper>()) step->Cancel();
  // The board's window still reports completion when it is disabled below, but that only clears a
  // flag that is already off.
  HandleGameplayTutorialAborted();
  if (auto* const step = Scenes::FindFirst<DailyChallengeTutorialGameplayWindow>())
    step->CloseWindow();
}

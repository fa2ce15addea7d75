// Where the goals hear what the player does, and what they tell the rest of the game.

#include "app/AppConfigs.h"
#include "app/Features.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "features/daily/DailyHooks.h"
#include "features/goals/WGChallengeController.h"
#include "ui/windows/StartPopups.h"
#include "words/streak/RewardHooks.h"

// Null where the game has no challenges; Instance is then not even asked.
static WGChallengeController* OfThisGame() {
  return MetaGame().supportsChallenges() ? WGChallengeController::Instance() : nullptr;
}

// Turns a method of the controller into a plain function without arguments, the form in which the
// steps below take it. Without a controller the event passes unheard.
template <void (WGChallengeController::*hook)()>
static void Tell() {
  if (WGChallengeController* const goals = OfThisGame()) (goals->*hook)();
}

static const Step extraWord(kWordGames, RewardHooks::Get().extraWordFound, 0,
                            Tell<&WGChallengeController::OnExtraWordFound>);
static const Step hint(kWordGames, PlayerHooks::Get().anyHintUsed, 0,
                       Tell<&WGChallengeController::OnAnyHintUsed>);
static const Step daily(kWordGames, DailyHooks::Get().levelCompleted, 0,
                        Tell<&WGChallengeController::OnDailyChallengeComplete>);

// There before any gift of the lobby brings golden currency, and before any invite.
static const SceneManagers::Entry early(kWordGames, "Goals", {SceneType::Lobby}, 200,
                                        [](SceneObject&) { OfThisGame(); });

// CheckSceneLoading stores the goals before it decides on a flyout, so each arrival in a level
// also writes down what has changed since.
static const StartPopup flyout(kWordGames, 250, [](Arrival& arrival) {
  if (arrival.inGame) Tell<&WGChallengeController::CheckSceneLoading>();
});

static const Feature goals(kWordGames, "goals",
                           [] {
                             // The feature reports -1 where challenges are unsupported, the
                             // language is not English or the unlock level is negative;
                             // featureEnabled covers the last two.
                             const WGChallengeController* const goals = OfThisGame();
                             return goals && goals->featureEnabled() ? goals->unlockLevel() : -1;
                           },
                           {.order = 40,
                            .name = LocalizedText("goals", "Goals"),
                            .soon = {"feat_unlk3_pnl",
                                     LocalizedText("notif_teaser_3",
                                                   "Goals unlock soon. Keep going!")}});

// The application's names have to be filled in before this step runs, because the text and the
// address are put together here once and do not follow later changes.
static const Step post(kWordGames, AppConfigs::Defaults(), 10, [](AppConfigs& configs) {
  const ApplicationConfig& app = *configs.appConfig;
  configs.gameConfig->twitterViralText =
      Format("I keep finding new words in {0}. Can you find more?", app.gameName);
  configs.gameConfig->twitterInviteURL =
      Concat("https://", app.domainName, "/", ToLower(app.gamePathName));
});

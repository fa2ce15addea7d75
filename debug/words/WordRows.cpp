// What the word board and its levels add to the shared pages.

#include "app/App.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "debug/pages/DebugOptions_Player.h"
#include "debug/panel/overlay/DebugMessageDisplay.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/WordLevelGen.h"

namespace {

const DebugPage::More onMain(kAllGames, DebugRows::kMain, [](DebugRows& rows) {
  rows.In("Game");
  rows.Button("GrantExtraWord", "Grant A Word", 100, &WordRegion::Hack_GrantWord);
  // The board parameter is unused, as the work is done by the hack behavior. Each condition below
  // carries its own message: one requires a running level, the other rules out daily challenges.
  rows.Button("CompleteChapter", "Complete Chapter", 106,
              [](WordRegion&) { App::getBehavior()->hackBehavior->Hack_CompleteChapterBehavior(); })
      .Needs(MainController::instance, "Only in a level.")
      .Needs([] { return !PlayerHooks::Get().playingDailyChallenge(); },
             "Not in a daily challenge.");

  rows.In("Disable Extra -> Required");
  // The setting is a negative, so switching it on turns the feature off; hence the label
  // "Disabled".
  rows.Edits("ToggleExtraRequiredFeature", "Disabled", 114, &LXZDataParser::QAHACK_NoExtraRequired);
  rows.In("Tap to reveal spaces");
  rows.Edits("ToggleTapToRevealSpace", "Enabled", 115, &WordRegion::hackTapToReveal);
});

// Only stores the word and tells the tester; the level on screen is not reloaded here.
void SetLevelWord(const std::string& word) {
  DebugMessageDisplay::DisplayMessage("Set level gen to " + word, 3);
  LXZDataParser::QAHACK_SetDesiredLevelGenWord = word;
}

const DebugPage::More onGeneral(kAllGames, "DebugOptions_General", [](DebugRows& rows) {
  rows.In("Level Gen");
  // Uses a getter and a setter instead of a pointer to the setting, so that a change also shows
  // the message of SetLevelWord.
  rows.Edits(
          "SetLevel", "Set Level Word", 7,
          [] { return LXZDataParser::QAHACK_SetDesiredLevelGenWord; }, SetLevelWord)
      .Needs([] { return App::Game() == GameId::Lexomire; }, "Only in Lexomire.");
});

// Each bucket has levels of its own.
const Step bucket(kWordGames, DebugOptions_Player::hooks().bucketChanged, 0, [] {
  // Only the level source in use is set up again. This has to happen before the scene is loaded
  // below, so that the new level comes from the new bucket.
  if (Gameplay().UseNewLevelGen())
    WordLevelGen::Instance()->ReInitialize();
  else
    LXZDataParser::Instance()->ReInitialize();
  // Outside the game scene there is no level on screen to replace, so nothing is reloaded.
  if (MetaGame().getActiveSceneType() == SceneType::Game)
    MetaGame().LoadScene(SceneType::Game, false);
});

}  // namespace

// The home page of the pet-rescue game.

#include "app/scenes/SceneChange.h"
#include "debug/pages/HomeRows.h"
#include "debug/panel/DebugPage.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/editor/SnugpawLevelEditor.h"
#include "games/rescue/modes/PawlexaController.h"
#include "games/rescue/player/PWQGameEcon.h"
#include "games/rescue/player/PWQPlayer.h"
#include "games/rescue/shelter/PWQShelterController.h"

namespace {

using namespace Pawlexa;

// Lists the pet game's rows and the helpers that need more than one call. Four level actions go
// through one lambda that attaches the same condition, so they run only while the board reports
// play. The pet timer and instant-fail rows work on static values of the controllers, which stay
// changed until a button or other code writes them again. The editor and animation rows also hide
// the panel.
bool IsPlaying() {
  return PWQGameUIController::Instance()->isPlaying;
}

void CompleteChapter(PWQGameUIController& board) {
  const PWQGameEcon& econ = *PWQGameEcon::Instance();
  PWQPlayer& player = *PWQPlayer::Instance();
  // The level moves first, so that the clear below happens with the player already at the
  // chapter's last level. If a chapter ended at level 40 and the player stood at 23, he would be
  // set to 40 and that level cleared.
  player.SetLevel(econ.GetLastLevelInChapter(econ.GetCurrentChapter(player.level())));
  board.QAHACK_ClearLevel();
}

// The editor opens with the scene, and stays until its own button closes it.
void GoToLevelEditMode(PawlexaController& game) {
  // Set before the load, since the scene must find the flag when it starts.
  LevelEditor::SnugpawLevelEditor::levelEditEnabled = true;
  game.LoadGame(PawlexaGameMode::ChapterMode);
}

class DebugOptions_Pawlexa : public BrannochDebugOptionsParent<DebugOptions_Pawlexa> {
  void List(DebugRows& rows) override {
    ListHomeRows(rows);
    rows.AsOnMain("GameOfTheDayMenu", 4);
    rows.AsOnMain("GenericUIs", 5);
    rows.AsOnMain("DailyChallenge", 303);

    // The act parameter is auto because both member pointers and a plain function come through
    // here. Capturing by reference works as the lambda is used only inside List.
    const auto inPlay = [&](const char* member, const char* label, int sort, auto act) {
      rows.Button(member, label, sort, act).Needs(IsPlaying, "Only while the level is played.");
    };
    rows.In("Game");
    inPlay("CompleteLevel", "Complete Level", 105, &PWQGameUIController::QAHACK_ClearLevel);
    inPlay("CompleteChapter", "Complete Chapter", 106, CompleteChapter);
    inPlay("FailLevel", "Fail Level", 107, &PWQGameUIController::QAHACK_FailLevel);
    rows.AsOnMain("RestartLevel", 107);
    inPlay("GiveRandomPetInGame", "Give Random Pet", 108,
           &PWQGameUIController::QAHACK_GiveRandomPet);
    rows.AsOnMain("DisplayLevelInfo", 110);

    rows.In("Pet Timer Mod");
    // The three rows share one static counter; 100, 101 and 102 place the value between minus and
    // plus.
    rows.Button("MinusPetTimer", "-", 100, [] { --PWQShelterController::HACK_PetTimerModifier; });
    rows.Shows("LivesMod", "current:", 101,
               [] { return PWQShelterController::HACK_PetTimerModifier; });
    rows.Button("PlusPetTimer", "+", 102, [] { ++PWQShelterController::HACK_PetTimerModifier; });

    rows.In("Instant Level Fail");
    rows.Shows("InstantFail", "current:", 101,
               [] { return PWQGameUIController::HACK_InstantFailEscape; });
    rows.Button("ToggleInstantFail", "Toggle", 102, [] {
      PWQGameUIController::HACK_InstantFailEscape = !PWQGameUIController::HACK_InstantFailEscape;
    });

    rows.In("Player Lives");
    rows.Button("MaxPlayerLives", "Max Out Player Lives", 101, &PWQPlayer::QAHACK_MaxLives);
    rows.Button("EmptyPlayerLives", "Empty Player Lives", 102, &PWQPlayer::QAHACK_EmptyLives);

    rows.In("Level");
    rows.Button("GoToLevelEditMode", "Go To Level Edit", 100, GoToLevelEditMode).HidesPanel();

    rows.In("Pets");
    rows.Button("ShowPetAnimations", "Pet Animations", 100,
                [] { SceneChange::FadeAndLoadScene("PWQ_AnimationTester"); })
        .HidesPanel();

    rows.In("Debug");
    rows.AsOnMain("Show", 302);
  }
};

const DebugPage::Entry<DebugOptions_Pawlexa> page(Games{GameId::Pawlexa});

}  // namespace

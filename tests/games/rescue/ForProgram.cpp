/*
 * Describes an overlay, two purchases that have to outlast a break, and two routes to the store
 * for the pet-rescue game, all as static objects. Each purchase has one step that plays up to the
 * break and one that looks afterwards and returns text in the form of the expected string below
 * it. What the first step learns reaches the second through player.noted. The steps that start a
 * level set tutorialCompleted before they enter the game scene.
 */
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/modes/PawlexaController.h"
#include "games/rescue/player/PWQPlayer.h"
#include "tests/program/Overlays.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"
#include "ui/overlay/OverlayScene.h"

// The board is looked up after Start and a second's wait, so the reference is to the board of the
// scene just entered. Call this again after a break instead of keeping the old reference.
static Pawlexa::PWQGameUIController& PetsBoard(WonAndPaidTest& player) {
  player.Enter(SceneType::Game);
  player.TapIn("PWQLevelIntroPopup", "Start");
  player.Wait(1);
  return *Pawlexa::PWQGameUIController::Instance();
}

static const Overlay shelterScreen({"shelter", SceneType::Special,
                                    [] { return App::Game() == GameId::Pawlexa; },
                                    [] { OverlayScene::Open(SceneType::Special); }});

static const WonPlace rescueWon({
    "games/rescue",
    GameId::Pawlexa,
    30,
    WonAndPaidTest::Break::kKill,
    [](WonAndPaidTest& player) {
      Pawlexa::PWQPlayer::Instance()->tutorialCompleted = 0x7e;
      PetsBoard(player);
      player.Tap("Hint");
      player.Wait(0.5);
      player.noted = Pawlexa::PWQGameUIController::Instance()->SelectedWord();
    },
    [](WonAndPaidTest& player) {
      const std::string word = PetsBoard(player).SelectedWord();
      // Without the test for an empty word, two empty selections would pass as a hint that was
      // kept.
      return Concat(!word.empty() && word == player.noted, " ", player.Gain());
    },
    "True -60",
});

static const WonPlace rescueWon2({
    "games/rescue",
    GameId::Pawlexa,
    30,
    WonAndPaidTest::Break::kBack,
    [](WonAndPaidTest& player) {
      Pawlexa::PWQPlayer::Instance()->tutorialCompleted = 0x7e;
      // Tiles under a pet get a balloon and the others lose theirs, so that a word can send a pet
      // away.
      for (const auto& column : PetsBoard(player).currentColumns)
        for (Pawlexa::PWQLetterTile* const letter : column->GetLetterTiles())
          letter->SetHasBalloon(column->HasPet());
      player.Does("solve 1");  // and loses
      player.Until([] {
        return !Pawlexa::PawlexaController::Instance()->currentGame()->petsEscapedList.empty();
      });
    },
    [](WonAndPaidTest& player) {
      player.Enter(SceneType::Game);
      player.TapIn("PWQGameOverPopup", "BringBack");
      return player.Gain();
    },
    "-250",
});

static const WayToStore rescueStore({
    "games/rescue",
    GameId::Pawlexa,
    30,
    "BringBack",
    StoreVisitor::End::kClosed,
    [](StoreVisitor& player) {
      Pawlexa::PWQPlayer::Instance()->tutorialCompleted = 0x7e;
      player.Enter(SceneType::Game);
      player.GetTo("tap Start");
      player.Wait(1);
      // One escaped pet is put on the list by hand, so the lost level has somebody to bring back
      // without a turn being played.
      Pawlexa::PawlexaController::Instance()->currentGame()->petsEscapedList = {
          Pawlexa::SnugpawType::Koi};
      Pawlexa::PWQGameUIController::Instance()->OnGameEnded(false,
                                                            Pawlexa::LoseCondition::PetEscaped);
    },
});

static const WayToStore rescueStore2({
    "games/rescue",
    GameId::Pawlexa,
    30,
    "PWQOutOfLivesPopup/Card/Buy",
    StoreVisitor::End::kCancelled,
    [](StoreVisitor& player) {
      Pawlexa::PWQPlayer::Instance()->tutorialCompleted = 0x7e;
      // The lives go before the scene is entered, so that the tap on Start meets the popup with
      // the Buy button.
      Pawlexa::PWQPlayer::Instance()->QAHACK_EmptyLives();
      player.Enter(SceneType::Game);
      player.GetTo("tap Start");
    },
});

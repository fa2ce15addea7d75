/*
 * Registers a game type whose behaviours allow mega and free hints, then places the plain and the
 * picker button beside the board. A test first sets level, credits or lifetime counts, then calls
 * Play, and from there on taps parts and reads balance, price labels and uncovered letters back
 * from the live objects. The start is level 1 with 500 coins, and the tests reckon their balances
 * from that.
 */
#pragma once
// For tests of hints: a board, the hint buttons and all that goes with them. The game in play is
// one with every kind of hint and the older tutorials.

#include "app/GameTypes.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Player.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/graphics/Label.h"
#include "tests/words/board/BoardTest.h"
#include "words/behaviours/LXQBehaviors.h"
#include "words/hints/HintFeatureManager.h"
#include "words/hints/HintPickerController.h"
#include "words/hints/WGHintButton.h"
#include "words/hints/WGHintPickerButton.h"

struct AllHintsGameplay : LXQGameplayBehavior {
  bool SupportsMegaHint() const override { return true; }
};
struct AllHintsMetaGame : LXQMetaGameBehavior {
  bool SupportsFreeHints() const override { return true; }
  bool ShowV2HintTutorial() const override { return false; }
  bool ShowV2PickerHintTutorial() const override { return false; }
  bool InNormalGameMode() const override { return true; }
};

class HintTest : public BoardTest {
 protected:
  HintTest() {
    // Static, so the entry is made once for the whole run although this constructor runs for each
    // test. It has to come before MakeBoard, which asks for that game.
    static const GameTypes::Entry allHints({
        .id = WordGames::GameNames::Keelspar,
        .gameplayBehavior = GameTypes::Make<GameplayBehavior, AllHintsGameplay>,
        .metaGameBehavior = GameTypes::Make<MetaGameBehavior, AllHintsMetaGame>,
        .hackBehavior = GameTypes::Make<HackBehavior, LXQHackBehavior>,
    });
    MakeBoard(GameId::Keelspar);
    Resources::Make("words/hints/Features", scene_);
    MakeButton("words/hints/Hint", {-430, -200});
    MakeButton("words/hints/Picker", {430, -600});
    App::Player()->SetLevel(1);
    App::Player()->SetCredits(500);
  }

  // Returns the button itself, not the square of 124 that holds it and gives it its position.
  SceneObject* MakeButton(std::string_view moldkit, Vec2 at) {
    SceneObject* const place = SceneObject::Make("Place", scene_);
    place->SetSize({124, 124});
    place->SetAnchored(at);
    return Resources::Make(moldkit, place);
  }
  void Play(std::string_view answers) {
    HintFeatureManager::Instance()->OnSceneLoaded(SceneType::Game);
    Load(answers);
  }
  void TapOn(const Component& part) { Tap(part.object()->worldPosition()); }

  static int coins() { return CurrencyController::GetBalance().ToInt(); }
  static WGHintButton& hint() { return *Scenes::FindFirst<WGHintButton>(); }
  static WGHintPickerButton& pick() {
    return *HintPickerController::GameHintPickerButton()->Get<WGHintPickerButton>();
  }
  static std::string Price(const HintPriceButton& button) { return button.hintCostText->text(); }
  // Sums, word by word, the letters no longer hidden; an untouched HORSES|DONKEYS gives 0 of 13.
  static int LettersShown() {
    int shown = 0;
    for (const LineWord* const line : board().lines)
      shown += line->numLetters - line->HiddenCellsCount();
    return shown;
  }
};

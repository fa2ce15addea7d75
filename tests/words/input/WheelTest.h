/*
 * Joins the real wheel, line and preview to a board that records words. Load hands over a level
 * and wakes the wheel; Begin, GoOn and Spell turn letters into finger moves; Ring and Lit read the
 * result. Positions are looked up in the present ring for each move, so the helpers still hit
 * their letters after a shuffle.
 */
#pragma once
// For tests of the letter wheel: a game scene with the wheel, the word above it, and a board that
// only writes down what it is asked.

#include "app/App.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "engine/data/Text.h"
#include "engine/scene/Resources.h"
#include "tests/support/GameTest.h"
#include "words/board/KestrelUtils.h"
#include "words/board/WordRegion.h"
#include "words/input/LetterTile.h"
#include "words/input/LineDrawer.h"
#include "words/input/Pan.h"
#include "words/input/TextPreview.h"
#include "words/levels/GameLevel.h"

// The two empty overrides keep the board's own set-up and updates out. Fading the preview stands
// for the verdict, so that a submitted word goes away.
struct ListeningBoard : WordRegion {
  void OnCreated() override {}
  void OnLateUpdate() override {}
  void CheckAnswer(const std::string& word) override {
    words.push_back(word);
    TextPreview::instance()->FadeOut();
  }
  std::vector<std::string> words;
};

class WheelTest : public GameTest {
 protected:
  WheelTest() {
    board_ = root_->Add<ListeningBoard>();
    place_ = Make("Place", {-300, -805, 600, 600});
    Resources::Make("words/input/Wheel", place_);
    Resources::Make("words/input/Preview", root_);
    Resources::Make("words/board/Flying", root_);
    Frame();
  }

  // The player's level is set before loading because it decides the order of the letters: at 5 the
  // longest answer is laid out, at 500 the order is mixed.
  void Load(std::string_view letters, std::string_view answers = "", int playerLevel = 5) {
    MetaGame().SetPlayerLevel(playerLevel);
    auto level = std::make_shared<GameLevel>();
    level->word = letters;
    level->answers = answers;
    wheel().Load(level);
    wheel().EnablePan();
    Frames(2);
  }

  static Pan& wheel() { return *Pan::instance(); }
  static LineDrawer& line() { return *LineDrawer::instance(); }
  static TextPreview& preview() { return *TextPreview::instance(); }
  static std::string Ring() {
    std::string letters;
    for (int slot = 0; slot < wheel().numberOfLetters(); ++slot) letters += wheel().GetLetter(slot);
    return letters;
  }
  // Letters come in the order of the tiles, not in the order they were swiped.
  static std::string Lit() {
    std::string letters;
    for (const LetterTile* const tile : wheel().letterTexts)
      if (tile->isHiglighted()) letters += tile->letter();
    return letters;
  }
  // The place in the string is taken as the slot, which holds as long as each tile before it is a
  // single byte; QU or Ñ would shift it. The letter must be on the wheel, and of equal letters the
  // first is meant.
  static Vec2 At(char letter) {
    return wheel().LetterPosition(static_cast<int>(Ring().find(letter)));
  }

  // The finger goes down on the first letter and on over the others. It stays down.
  void Begin(std::string_view letters) {
    Press(At(letters[0]));
    GoOn(letters.substr(1));
  }
  void GoOn(std::string_view letters) {
    for (const char letter : letters) MoveTo(At(letter));
  }
  void Spell(std::string_view letters) {
    Begin(letters);
    Lift(At(letters.back()));
  }

  ListeningBoard* board_;
  SceneObject* place_;
};

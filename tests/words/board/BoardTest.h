#pragma once
// For tests of word boards: a game scene with nothing but the board, and a level to play on it.

#include "app/App.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "tests/support/GameTest.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

class BoardTest : public GameTest {
 protected:
  BoardTest() { MakeBoard(GameId::Lexomire); }

  // A fresh scene; the former one goes.
  void MakeBoard(WordGames::GameNames game) {
    App::SetGame(game);
    if (scene_) scene_->DestroyNow();
    scene_ = SceneObject::Make("Scene", root_);
    scene_->Stretch();
    SceneObject* const panel = SceneObject::Make("Board", scene_);
    panel->SetSize({1000, 760});
    panel->SetAnchored({0, 390});
    Resources::Make("words/board/Board", panel);
    Resources::Make("words/board/Flying", scene_);
  }

  // From the answers alone; the wheel gets all their letters.
  static std::shared_ptr<GameLevel> LevelOf(std::string_view answers) {
    auto level = std::make_shared<GameLevel>();
    level->answers = answers;
    level->word = Join(Letters(Replace(Replace(answers, "|", ""), "*", "")), "|");
    PlayingLevel::SetLevel(GameplayMode::NormalProgression, level, PlayingLevel::kNoPack, true);
    return level;
  }
  WordRegion& Load(const std::shared_ptr<GameLevel>& level) {
    board().Load(level);
    Frames(2);
    return board();
  }
  WordRegion& Load(std::string_view answers) { return Load(LevelOf(answers)); }

  static WordRegion& board() { return *WordRegion::instance(); }
  // "CAT. *DOG": answers in order, found ones with a full stop, starred ones with a star.
  static std::string Lines() {
    std::vector<std::string> lines;
    for (const LineWord* const line : board().lines)
      lines.push_back(Concat(line->isStarred ? "*" : "", line->answer, line->isShown ? "." : ""));
    return Join(lines, " ");
  }
  static std::string Progress() {
    std::vector<std::string> lines;
    for (const LineWord* const line : board().lines) lines.push_back(line->GetProgress());
    return Join(lines, " ");
  }

  Ref<SceneObject> scene_;
};

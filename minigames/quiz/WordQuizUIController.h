#pragma once
// The screen of Word Quiz: the owl on its blackboard, and below them the word to spell. With it its
// tile and the guide of its first level.

#include "app/KestrelSingleton.h"
#include "minigames/frame/spelling/SpellingGuide.h"
#include "minigames/frame/spelling/SpellingScreen.h"

namespace KVQ::Minigames::WordQuiz {

struct WordQuizLevel;

class WordQuizLetterTile : public SpellingTile {};

class WordQuizUIController : public SpellingScreen {
 public:
  Ref<Label> description;
  Ref<SceneObject> owl;

  void InitializeLevel(const WordQuizLevel& level);
  void Cheer();
  void ShakeHead();
  SpellingRules& rules() const override;

 private:
  void OnAnswerTileTapped(SpellingTile* tile) override;
  SpellingGuide& guide() const override;
  TrackerPurchasePoints hintPurchasePoint() const override {
    return TrackerPurchasePoints::MG_Wordquiz_Hint_OOC;
  }
};

class WordQuizFTUXManager : public KestrelSingleton<WordQuizFTUXManager>, public SpellingGuide {
 public:
  Ref<WordQuizUIController> wordQuizUIController;
  SceneObject* FTUXLetterTileOverlay = nullptr;

  void ShowFTUX() override;
};

}  // namespace KVQ::Minigames::WordQuiz

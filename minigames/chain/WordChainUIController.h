#pragma once
// The screen of Word Chain: two signs, and on the chain between them the word to spell. With it its
// tile and the guide of its first level.

#include "app/KestrelSingleton.h"
#include "minigames/frame/spelling/SpellingGuide.h"
#include "minigames/frame/spelling/SpellingScreen.h"

namespace KVQ::Minigames::WordChain {

struct WordChainLevel;

class WordChainLetterTile : public SpellingTile {};

class WordChainUIController : public SpellingScreen {
 public:
  Ref<Label> levelText, word1, word2;

  void InitializeLevel(const WordChainLevel& level);
  SpellingRules& rules() const override;

 private:
  SpellingGuide& guide() const override;
  TrackerPurchasePoints hintPurchasePoint() const override {
    return TrackerPurchasePoints::MG_WordChain_Hint_OOC;
  }
};

class WordChainFTUX : public KestrelSingleton<WordChainFTUX>, public SpellingGuide {
 public:
  Ref<WordChainUIController> wordChainUIController;

  void ShowFTUX() override { LeadToNextLetter(*wordChainUIController); }
};

}  // namespace KVQ::Minigames::WordChain

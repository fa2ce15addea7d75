#include "minigames/chain/WordChainUIController.h"

#include "common/Localization.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/chain/WordChainManager.h"

namespace KVQ::Minigames::WordChain {

using This = WordChainUIController;
static const auto described = Describe<This, SpellingScreen>("WordChainUIController")
                                  .Required("levelText", &This::levelText)
                                  .Required("word1", &This::word1)
                                  .Required("word2", &This::word2);
static const auto describedTile =
    Describe<WordChainLetterTile, SpellingTile>("WordChainLetterTile");
static const auto describedGuide =
    Describe<WordChainFTUX, Component>("WordChainFTUX")
        .Required("wordChainUIController", &WordChainFTUX::wordChainUIController);

SpellingRules& This::rules() const {
  return *WordChainManager::Instance();
}

SpellingGuide& This::guide() const {
  return *WordChainFTUX::Instance();
}

static void HangUp(Label& label, const std::string& word, float swing) {
  label.SetText(word);
  SceneObject* const sign = label.object()->parent();
  Tween::CompleteAll(sign);
  Tween::PunchRotation(sign, swing, 1.1f, 4);
}

void This::InitializeLevel(const WordChainLevel& level) {
  HangUp(*word1, level.word1, 3);
  HangUp(*word2, level.word2, -4);
  levelText->SetText(
      Format(Localization::Localize("chain_level", "Level {0}"), rules().PlayerLevel() + 1));
  BuildTiles(WordChainManager::GetRandomizedLetters(level), level.keyboardLetterNum);
}

}  // namespace KVQ::Minigames::WordChain

/*
 * Shows a chain: the two outer words go up on signs, and the tiles are built from letters that
 * WordChainManager supplies. Rules and guide are reached through their singletons, so both must
 * exist before they are asked for.
 */
#include "minigames/chain/WordChainUIController.h"

#include "common/Localization.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/chain/WordChainManager.h"

namespace KVQ::Minigames::WordChain {

DESCRIBE(WordChainUIController, SpellingScreen) {
  REQUIRED(levelText, word1, word2);
}
DESCRIBE(WordChainLetterTile, SpellingTile) {}
DESCRIBE(WordChainFTUX, Component) {
  REQUIRED(wordChainUIController);
}

SpellingRules& WordChainUIController::rules() const {
  return *WordChainManager::Instance();
}

SpellingGuide& WordChainUIController::guide() const {
  return *WordChainFTUX::Instance();
}

static void HangUp(Label& label, const std::string& word, float swing) {
  label.SetText(word);
  SceneObject* const sign = label.object()->parent();
  // Ends a swing still under way, so the new one starts from the sign's resting angle.
  Tween::CompleteAll(sign);
  Tween::PunchRotation(sign, swing, 1.1f, 4);
}

void WordChainUIController::InitializeLevel(const WordChainLevel& level) {
  HangUp(*word1, level.word1, 3);
  HangUp(*word2, level.word2, -4);
  // Player levels count from 0: level 0 is shown as "Level 1".
  levelText->SetText(
      Format(Localization::Localize("chain_level", "Level {0}"), rules().PlayerLevel() + 1));
  BuildTiles(WordChainManager::GetRandomizedLetters(level), level.keyboardLetterNum);
}

}  // namespace KVQ::Minigames::WordChain

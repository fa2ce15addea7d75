/*
 * Registers Pocketril with behaviours of its own and supplies what sets it apart: one scene name,
 * the name of its golden apples, the size of the letter wheel and two debug actions. Scene types
 * without a special name go on to the base class.
 */
#include "words/behaviours/PKQBehaviors.h"

#include "app/GameTypes.h"
#include "app/scenes/SceneChange.h"
#include "common/Localization.h"
#include "words/levels/GameLevel.h"

#include <algorithm>

static const GameTypes::Entry pocketril({
    .id = GameId::Pocketril,
    .families = {kWordGames},
    .gameplayBehavior = GameTypes::Make<GameplayBehavior, PKQGameplayBehavior>,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, PKQMetaGameBehavior>,
    .hackBehavior = GameTypes::Make<HackBehavior, PKQHackBehavior>,
});

std::string PKQMetaGameBehavior::GetSceneNameFromSceneType(SceneType type) const {
  return type == SceneType::ZirovoVuvovoEvent ? "PKQ_ZirovoVuvovoScene"
                                              : MetaGameBehavior::GetSceneNameFromSceneType(type);
}

std::string PKQMetaGameBehavior::GetGoldenAppleNameForGame() const {
  return Localization::Localize("acorns", "Acorns");
}

int PKQGameplayBehavior::GetWordPanRadius(int letters) const {
  // Each letter beyond three adds a quarter of the growth, up to all of it at seven. So 3 letters
  // or fewer give 250, 5 give 265, and 7 or more give 280. The cast drops the fraction: 4 letters
  // give 257.5, returned as 257.
  const float growth = std::clamp(static_cast<float>(letters - 3) * 0.25f, 0.0f, 1.0f);
  return static_cast<int>(250 + 30 * growth);
}

// ---- debug actions ----

void PKQHackBehavior::Hack_RestartLevel() {
  // Only reloads; the level's progress is not cleared here.
  SceneChange::ReloadScene(false);
}

void PKQHackBehavior::AppendWords(const GameLevel& level, std::string& text) const {
  // Answers and coords are single strings parted by "|", so they are split before being written as
  // lists: "CAT|DOG" becomes a list of two. The eleven arguments match {0} to {10} by position.
  text += Format(
      "Answers: <color=#D5CF01>{0}</color>\n"
      "Coords: <color=#D5CF01>{1}</color>\n"
      "Grid Size: <color=#D5CF01>{2}</color>\n"
      "Extra: <color=#77BB66>{3}</color>\n"
      "Available Extra Req: <color=#77FF66>{4}</color>\n\n"
      "Extra Words Needed: <color=#EB8F34>{5}</color>, Extra Words: "
      "<color=#EB8F34>{6}</color>\n\n"
      "CommonW: <color=#32A852>{7}</color>\n"
      "UncommonW: <color=#9DA832>{8}</color>\n"
      "RareW: <color=#A87932>{9}</color>\n\n"
      "Av Completion Time: <color=#FFFF00>{10}</color>\n",
      AsList(Split(level.answers, "|")), AsList(Split(level.coords, "|")), level.gridSize,
      level.extraWords, level.availExtraReq, level.extraWordsNeeded, level.extraRequiredWords,
      AsList(level.commonW), AsList(level.uncommonW), AsList(level.rareW), level.avgCompletionTime);
}

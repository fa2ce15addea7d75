/*
 * Registers the default word game and its siblings during static initialization, and answers where
 * the default differs from the letter wheel base classes. The entry for Lexomire names a factory
 * for each of its three behaviours; the sibling entries name none. The rest reads economy values,
 * localized texts and the level generator version at each call, and adds debug actions that work
 * on the level being played.
 */
#include "words/behaviours/LXQBehaviors.h"

#include "app/App.h"
#include "app/GameTypes.h"
#include "app/ZareRir.h"
#include "app/behavior/GameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/scenes/SceneChange.h"
#include "app/support/DebugHooks.h"
#include "common/Localization.h"
#include "ui/stage/StagePart.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

// The entry is a static object: constructing it is what registers the game, so nothing has to call
// it by name.
static const GameTypes::Entry lexomire({
    .id = GameId::Lexomire,
    .families = {kWordGames},
    .gameplayBehavior = GameTypes::Make<GameplayBehavior, LXQGameplayBehavior>,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, LXQMetaGameBehavior>,
    .hackBehavior = GameTypes::Make<HackBehavior, LXQHackBehavior>,
});

// These play as the default game does, under their own names.
static const GameTypes::Entry siblings[] = {
    GameTypes::Entry({.id = GameId::Emberlin, .families = {kWordGames}}),
    GameTypes::Entry({.id = GameId::Glimmerdeck, .families = {kWordGames}}),
    GameTypes::Entry({.id = GameId::Keelspar, .families = {kWordGames}}),
    GameTypes::Entry({.id = GameId::Savorleaf, .families = {kWordGames}}),
    GameTypes::Entry({.id = GameId::Quillrush, .families = {kWordGames}}),
};

// Uses the same family as the entries above, less one game.
static const StagePart motto(kWordGames.Except(GameId::Groveline), StagePart::Motto, 0,
                             "words/behaviours/Motto");

int LXQMetaGameBehavior::PickerHintUnlockLevel() const {
  return App::getGameEcon()->hintPickerUnlockLevelV2;
}

std::vector<std::string> LXQMetaGameBehavior::GetSupportedLanguageNames() const {
  return {"en", "es", "fr", "de"};
}

std::string LXQMetaGameBehavior::GetGoldenAppleNameForGame() const {
  return Localization::Localize("golden_apples", "Golden Apples");
}

std::string LXQMetaGameBehavior::LeaguesBenefitsDescription() const {
  return Localization::Localize("league_benefit_info1",
                                "Free Coins each day when earning first #currency.");
}

bool LXQGameplayBehavior::UseNewLevelGen() const {
  // Only version 2 exactly counts as new; a higher number would give false here.
  return ZareRir::LevelGenVersionToUse() == 2;
}

// ---- debug actions ----

void LXQHackBehavior::Hack_RestartLevel() {
  // The level is looked up by the current mode, so the progress cleared is that of the level on
  // screen. With no such level nothing happens, not even a reload.
  const auto level = PlayingLevel::GetLevel(PlayingLevel::CurrentGameplayMode());
  if (!level) return;
  // Each line keeps its length and only its marks go back to '0': "0110" becomes "0000". The entry
  // at index 0 is left untouched.
  for (size_t line = 1; line < level->levelProgress.size(); ++line)
    level->levelProgress[line].assign(level->levelProgress[line].size(), '0');
  DebugHooks::Get().hidePanel.Run();
  // The reload comes last, after the progress is cleared, so that the scene starts from the
  // cleared state.
  SceneChange::ReloadScene(false);
}

void LXQHackBehavior::AppendWords(const GameLevel& level, std::string& text) const {
  // The placeholders go by position: {0} to {8} match the nine arguments below, so a new line in
  // the text needs its argument at the same place.
  text += Format(
      "Answers: <color=#D5CF01>{0}</color>\n"
      "Extra: <color=#77BB66>{1}</color>\n\n"
      "Initial: <color=#32A852>{2}</color>\n"
      "Exp 1: <color=#9DA832>{3}</color>\n"
      "Exp 2: <color=#9DA832>{4}</color>\n"
      "Exp 3: <color=#9DA832>{5}</color>\n"
      "Exp 4: <color=#A87932>{6}</color>\n\n"
      "Av Completion Time: <color=#FFFF00>{7}</color>\n\n"
      "is Challenging Level <color=#77BB66>{8}</color>\n\n",
      level.answers, level.extraWords, AsList(level.rwdBase), AsList(level.rwdExp1),
      AsList(level.rwdExp2), AsList(level.rwdExp3), AsList(level.rwdExp4), level.avgCompletionTime,
      level.isChallengingLevel);
}

/*
 * Answers for the surroundings of the puzzle from economy data, the current theme, saved
 * preferences and the level being played. The two tracking texts work alike: a FlowHooks step may
 * fill the string first, and only when it stays empty is the answer worked out here.
 */
#include "words/behaviours/LetterWheelMetaGameBehavior.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "app/player/Prefs.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/themes/ThemesHandler.h"
#include "words/flow/FlowHooks.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/PlayingLevel.h"

// ---- scenes and windows ----

void LetterWheelMetaGameBehavior::WildWeekedOnContinue() {
  MetaGame().LoadScene(SceneType::Game, false);
}

void LetterWheelMetaGameBehavior::OnClickHome() {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  // Set first, so that the home hooks and the base class already find the new access point.
  AmplitudePluginHelper::lastFeatureAccessPoint = PlayerHooks::Get().playingDailyChallenge()
                                                      ? lobby_dcpause_home_button
                                                      : lobby_gameplay_home_button;
  FlowHooks::Get().homeClicked.Run();
  MetaGameBehavior::OnClickHome();
}

// ---- levels ----

int LetterWheelMetaGameBehavior::HintTutorialLevel() const {
  return App::getGameEcon()->hintTutorialLevelV2;
}

int LetterWheelMetaGameBehavior::PickerHintTutorialLevel() const {
  return App::getGameEcon()->hintPickerTutorialLevelV2;
}

// ---- texts and tracking ----

std::string LetterWheelMetaGameBehavior::GetTitleFormat() const {
  const ThemesHandler* const themes = App::ThemesHandler();
  // Without a themes handler or a current theme the plain format is used.
  const UITheme* const theme = themes ? themes->CurrentTheme() : nullptr;
  return theme && theme->themeType == Themes::Skeuomorphic ? "•{0}•" : "{0}";
}

std::string LetterWheelMetaGameBehavior::GetLevelForTracking() const {
  std::string level;
  FlowHooks::Get().levelNumber.Run(level);
  // The level is raised by one for the text: chapter 3 with currentLevel 4 gives "3-5".
  return level.empty() ? Format("{0}-{1}", Prefs::currentChapter(), Prefs::currentLevel() + 1)
                       : level;
}

std::string LetterWheelMetaGameBehavior::GetLevelNameForTracking() const {
  std::string name;
  FlowHooks::Get().levelName.Run(name);
  if (!name.empty()) return name;
  // A category pack without a level does not end the search; it goes on with normal progression.
  if (PlayingLevel::CurrentGameplayMode() == GameplayMode::CategoryPacks)
    if (const auto level = PlayingLevel::GetCategoryLevel()) return level->word;
  const auto level = PlayingLevel::GetLevel(GameplayMode::NormalProgression);
  // The level held for normal progression counts only if it belongs to the player's present level.
  // Otherwise its word would be tracked under the wrong level, so the chapter manager is asked
  // instead. If that has none either, the name is empty.
  if (level && level->playerLevel == PlayerLevel()) return level->word;
  const auto predefined = LXQChapterManager::GetGameLevel(PlayerLevel());
  return predefined ? predefined->word : "";
}

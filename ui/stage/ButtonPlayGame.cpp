/*
 * Writes the player's level on the button at the start, twice a second and when OnLocalize is
 * called, each time through the virtual SetupPlayText. A press notes where play was started from
 * and loads the game scene.
 */
#include "ui/stage/ButtonPlayGame.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/ButtonGotoScene.h"
#include "common/Localization.h"
#include "common/MetricSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(ButtonPlayGame, MyButton) {
  FIELDS(buttonLabel, levelLabel, noGameNotice);
  FUNCTIONS(OnLocalize);
}

void ButtonPlayGame::OnStart() {
  const std::string scene = App::ThemedScene(MetaGame().GetSceneNameFromSceneType(SceneType::Game));
  // Returns before the observer and the timer are set up, as a hidden button needs neither.
  // Without a notice the button stays, even if the scene does not exist.
  if (noGameNotice && !Scenes::Exists(scene)) {
    noGameNotice->SetActive(true);
    return object()->SetActive(false);
  }
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnLocalize");
  MyButton::OnStart();
  SetupPlayText();
  // The server, or progress that was restored, may change the level while the lobby stands.
  Every(0.5f, "level", {this, &ButtonPlayGame::SetupPlayText});
}

void ButtonPlayGame::OnButtonClick() {
  MyButton::OnButtonClick();
  ButtonGotoScene::DailyChallengeAborted().Run();
  AmplitudePluginHelper::lastFeatureAccessPoint =
      AmplitudePluginHelper::FeatureAccessPoints::game_lobby_play_button;
  MetaGame().LoadScene(SceneType::Game, false);
}

void ButtonPlayGame::SetupPlayText() {
  if (!buttonLabel) return;
  const int level = MetaGame().PlayerLevel();
  // At level 1 the button says PLAY and the lower label is hidden. At level 12 it says PLAY above
  // "LEVEL 12", or just "LEVEL 12" if there is no lower label.
  if (levelLabel) levelLabel->object()->SetActive(level > 1);
  if (level == 1 || levelLabel) buttonLabel->SetText(Localization::Localize("play_upper", "PLAY"));
  if (level == 1) return;
  constexpr int kInFull = 10000;  // up to there
  Label& shown = levelLabel ? *levelLabel : *buttonLabel;
  shown.SetText(Concat(Localization::Localize("level_upper", "LEVEL"), " ",
                       MetricSystem::Abbreviate(level, 2, false, false, kInFull)));
}

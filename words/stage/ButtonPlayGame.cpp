/*
 * Labels the lobby's play button by the player's level and loads the game scene on a click. The
 * text is set at the start and again when "OnLocalize" arrives, so it follows a change of
 * language.
 */
#include "words/stage/ButtonPlayGame.h"

#include "app/App.h"
#include "app/ButtonGotoScene.h"
#include "app/NotificationCenter.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/behavior/Translation.h"
#include "common/MetricSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Label.h"

static const auto described = Describe<ButtonPlayGame, MyButton>("ButtonPlayGame")
                                  .Field("buttonLabel", &ButtonPlayGame::buttonLabel)
                                  .Field("levelLabel", &ButtonPlayGame::levelLabel)
                                  .Function("OnLocalize", &ButtonPlayGame::OnLocalize);

static MetaGameBehavior& Game() {
  return *App::getBehavior()->metaGameBehavior;
}

void ButtonPlayGame::OnStart() {
  // The notice finds its method by name, so this text must match the one in the description above.
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnLocalize");
  MyButton::OnStart();
  SetupPlayText();
}

void ButtonPlayGame::OnButtonClick() {
  MyButton::OnButtonClick();
  ButtonGotoScene::DailyChallengeAborted().Run();
  AmplitudePluginHelper::lastFeatureAccessPoint =
      AmplitudePluginHelper::FeatureAccessPoints::game_lobby_play_button;
  Game().LoadScene(SceneType::Game, false);
}

void ButtonPlayGame::SetupPlayText() {
  // Without a button label nothing is written, not even to a level label.
  if (!buttonLabel) return;
  const int level = Game().PlayerLevel();
  if (levelLabel) levelLabel->object()->SetActive(level > 1);
  // At level 1 the button says PLAY and a level label is hidden. Later, with a level label, the
  // button keeps PLAY and the label shows the level; without one, the level takes the place of
  // PLAY.
  if (level == 1 || levelLabel) buttonLabel->SetText(Localized("play_upper", "PLAY"));
  if (level == 1) return;
  constexpr int kInFull = 10000;  // up to there
  Label& shown = levelLabel ? *levelLabel : *buttonLabel;
  shown.SetText(Concat(Localized("level_upper", "LEVEL"), " ",
                       MetricSystem::Abbreviate(level, 2, false, false, kInFull)));
}

/*
 * A click does the base button's work first, then the abort steps if wanted, then notes the access
 * point, and loads last.
 */
#include "app/scenes/ButtonGotoScene.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Type.h"

DESCRIBE(ButtonGotoScene, MyButton) {
  FIELDS(sceneIndex, accessPoint, abortDailyChallenge);
}

void ButtonGotoScene::OnButtonClick() {
  MyButton::OnButtonClick();
  if (abortDailyChallenge) DailyChallengeAborted().Run();
  AmplitudePluginHelper::lastFeatureAccessPoint = accessPoint;
  MetaGame().LoadScene(sceneIndex, false);
}

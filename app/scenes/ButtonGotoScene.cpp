#include "app/scenes/ButtonGotoScene.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Type.h"

static const auto described =
    Describe<ButtonGotoScene, MyButton>("ButtonGotoScene")
        .Field("sceneIndex", &ButtonGotoScene::sceneIndex)
        .Field("accessPoint", &ButtonGotoScene::accessPoint)
        .Field("abortDailyChallenge", &ButtonGotoScene::abortDailyChallenge);

Steps<>& ButtonGotoScene::DailyChallengeAborted() {
  static auto& steps = *new Steps<>;
  return steps;
}

void ButtonGotoScene::OnButtonClick() {
  MyButton::OnButtonClick();
  if (abortDailyChallenge) DailyChallengeAborted().Run();
  AmplitudePluginHelper::lastFeatureAccessPoint = accessPoint;
  MetaGame().LoadScene(sceneIndex, false);
}

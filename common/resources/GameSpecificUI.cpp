/*
 * Loads the game's own set of templates and chooses, for two of them, between the theme's version
 * and the one in that set.
 */
#include "common/resources/GameSpecificUI.h"

#include "app/App.h"
#include "common/resources/MoldkitLoader.h"
#include "common/resources/WGResources.h"

DESCRIBE(GameSpecificUI, Component) {
  FIELDS(statViewMoldkit, gridCoinCollectAnimation, animatedCoin, coinsGainedAnimContents);
}

GameSpecificUI* GameSpecificUI::currentGame() {
  return WGResources::Load<GameSpecificUI>("UI/GameSpecificUI");
}

static SceneObject* ThemedOr(std::string_view name, SceneObject* plain) {
  // With a themes handler the theme's answer is final: the plain template does not stand in when
  // that search finds nothing.
  return App::ThemesHandler() ? MoldkitLoader::LoadMoldkit("StatViews", name) : plain;
}

SceneObject* GameSpecificUI::AnimatedCoin() const {
  return ThemedOr("AnimatedCoin", animatedCoin);
}

SceneObject* GameSpecificUI::CoinsGainedAnimContents() const {
  return ThemedOr("Anim_Coins", coinsGainedAnimContents);
}

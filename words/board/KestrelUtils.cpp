#include "words/board/KestrelUtils.h"

#include "app/App.h"
#include "engine/scene/Type.h"
#include "ui/themes/ThemesHandler.h"

static const auto described = Describe<KestrelUtils, Component>("KestrelUtils")
                                  .Required("textFlyTransform", &KestrelUtils::textFlyTransform)
                                  .Field("textFlySource", &KestrelUtils::textFlySource)
                                  .Required("lineWord", &KestrelUtils::lineWord)
                                  .Field("letter", &KestrelUtils::letter)
                                  .Field("tileTrailEffect", &KestrelUtils::tileTrailEffect)
                                  .Field("plainCell", &KestrelUtils::plainCell)
                                  .Field("plainLetterTile", &KestrelUtils::plainLetterTile);

void KestrelUtils::OnCreated() {
  OneInScene::OnCreated();
}

static const ThemeSettings* Theme() {
  const ThemesHandler* const themes = App::ThemesHandler();
  return themes ? &themes->CurrentTheme()->themeSettings() : nullptr;
}

const SceneObject* KestrelUtils::cell() const {
  const ThemeSettings* const theme = Theme();
  return theme && theme->cellTile ? theme->cellTile : plainCell;
}

const SceneObject* KestrelUtils::letterTile() const {
  const ThemeSettings* const theme = Theme();
  return theme && theme->LetterTile ? theme->LetterTile : plainLetterTile;
}

#include "words/board/KestrelUtils.h"

#include "app/App.h"
#include "engine/scene/Type.h"
#include "ui/themes/ThemesHandler.h"

static const auto described = Describe<KestrelUtils, Component>("KestrelUtils")
                                  .Required("textFlyTransform", &KestrelUtils::textFlyTransform)
                                  .Required("lineWord", &KestrelUtils::lineWord)
                                  .Field("letter", &KestrelUtils::letter)
                                  .Field("tileTrailEffect", &KestrelUtils::tileTrailEffect)
                                  .Field("plainCell", &KestrelUtils::plainCell)
                                  .Field("plainLetterTile", &KestrelUtils::plainLetterTile);

static Ref<KestrelUtils>& Current() {
  static Ref<KestrelUtils> current;
  return current;
}

KestrelUtils* KestrelUtils::instance() {
  return Current();
}

void KestrelUtils::OnCreated() {
  Current() = this;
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

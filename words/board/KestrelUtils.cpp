/*
 * Hands out the templates for board cells and wheel letters, from the current theme where it has
 * them, else from the component's own fields. The theme is asked on each call, so nothing here
 * needs refreshing when it changes.
 */
#include "words/board/KestrelUtils.h"

#include "app/App.h"
#include "engine/scene/Type.h"
#include "ui/themes/ThemesHandler.h"

DESCRIBE(KestrelUtils, Component) {
  REQUIRED(textFlyTransform, lineWord);
  FIELDS(textFlySource, letter, tileTrailEffect, plainCell, plainLetterTile);
}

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

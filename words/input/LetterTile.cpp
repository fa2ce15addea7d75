/*
 * Shows one letter, fades its highlight in and out and tells whether a point lies on it. The
 * resting colour is remembered at creation, before a highlight can tint the letter.
 */
#include "words/input/LetterTile.h"

#include "app/App.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "ui/themes/ThemesHandler.h"

DESCRIBE(LetterTile, Component) {
  REQUIRED(letterText, highlight, bgRect);
  FIELDS(highlightedLetter);
}

void LetterTile::OnCreated() {
  restingLetter_ = letterText->color();
  if (const ThemesHandler* const themes = App::ThemesHandler())
    highlight->SetColor(themes->CurrentTheme()->themeSettings().tileHighlightColor);
  // Comes after the colour, which may bring its own alpha.
  highlight->SetAlpha(0);
}

const std::string& LetterTile::letter() const {
  return letterText->text();
}

void LetterTile::SetLetter(std::string_view letter) {
  letterText->SetText(letter);
}

void LetterTile::SetHighlight(bool state) {
  if (isHiglighted_ == state) return;
  isHiglighted_ = state;
  constexpr float kFade = 0.2f;
  SceneObject* const disc = highlight->object();
  // Stops a fade still running, so that quick changes do not pull both ways.
  Tween::KillAll(disc);
  Tween::KillAll(letterText->object());
  const Ease ease = state ? Ease::kOutExpo : Ease::kOutQuad;  // a touch shows at once
  Tween::Alpha(disc, state ? 1 : 0, kFade).SetEase(ease).InRealTime();
  Tween::Tint(letterText->object(), state ? highlightedLetter : restingLetter_, kFade)
      .SetEase(ease)
      .InRealTime();
  if (state) Tween::Scale(disc, 1, kFade).From(0.8f).SetEase(Ease::kOutBack).InRealTime();
}

bool LetterTile::Contains(Vec2 screenPoint, float part) const {
  const Rect rect = bgRect->rect();
  const Vec2 away = bgRect->FromWorld(screenPoint) - rect.centre();
  // The area is an ellipse. A 100 by 80 tile with part 0.5 has radii 25 and 20: a point (15, 12)
  // away scales to (0.6, 0.6), length 0.85, and is inside; (20, 16) gives 1.13 and is outside.
  const Vec2 radii = rect.size() / 2 * part;
  // The radii are tested first to avoid dividing by zero.
  return radii.x > 0 && radii.y > 0 && Vec2{away.x / radii.x, away.y / radii.y}.Length() <= 1;
}

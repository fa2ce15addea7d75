/*
 * Spells the game's name in upper case with copies of one tile, in a centred row that pops up
 * letter by letter, then shrinks the whole if it is too wide.
 */
#include "ui/stage/GameTitle.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "engine/data/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(GameTitle, Component) {
  REQUIRED(tile);
  FIELDS(step, unevenness);
}

// The tile must already have its final place and size, for both are read here as the goals of the
// tweens.
static void Arrive(SceneObject* tile, float delay) {
  constexpr float kFall = 70;
  const Vec2 place = tile->position();
  const Vec2 size = tile->scale();
  tile->SetPosition(place + Vec2{0, kFall});
  tile->SetScale({0, 0});
  Tween::Scale(tile, size, 0.25f).SetEase(Ease::kOutBack).SetDelay(delay);
  Tween::Move(tile, place, 0.35f).SetEase(Ease::kOutBack).SetDelay(delay);
}

void GameTitle::OnCreated() {
  const std::vector<std::string> letters =
      Letters(ToUpper(App::Configuration()->appConfig->gameName));
  const float count = static_cast<float>(letters.size());
  for (size_t i = 0; i < letters.size(); ++i) {
    SceneObject* const copy = SceneObject::Copy(tile, object());
    // Three letters at a step of 100 stand at -100, 0 and 100; neighbours are shifted up and down
    // in turn.
    copy->SetAnchored(
        {step * (static_cast<float>(i) - (count - 1) / 2), i % 2 ? unevenness : -unevenness});
    if (auto* const label = copy->GetBelow<Label>()) label->SetText(letters[i]);
    Arrive(copy, 0.25f + 0.06f * static_cast<float>(i));
  }
  // A long name comes in smaller tiles.
  const float fits = object()->width() / (step * std::max(count, 1.0f));
  // Shrinks but never enlarges: a row of 800 in a width of 600 is scaled by 0.75.
  object()->SetScale(object()->scale() * std::min(1.0f, fits));
}

/*
 * Builds a screen with a row of golden letter tiles and a button that ends the program. Each tile
 * gets its own click handler, which plays a note and makes it hop. Pieces come from resources, and
 * one that can't be made is left out.
 */
#include "program/StartScreen.h"

#include "engine/play/Program.h"
#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/Sounds.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

static void SetText(SceneObject* piece, std::string_view text) {
  if (auto* label = piece->GetBelow<Label>()) label->SetText(text);
}

static void Gild(SceneObject* tile) {
  if (auto* face = tile->GetBelow<Image>()) face->SetSprite(Sprites::Get("ui/tiles/found"));
  if (auto* label = tile->GetBelow<Label>()) label->SetColor(Color::Hex(0x5a3300));
}

static void AddTile(SceneObject* row, const std::string& letter, int number, float x) {
  SceneObject* tile = Resources::Make("ui/tile", row);
  if (!tile) return;
  SetText(tile, letter);
  Gild(tile);
  tile->SetAnchored({x, 0});
  tile->Add<Image>();  // a button is pressed on something
  tile->Add<Button>()->clicked.Add(tile, [tile, number, x] {
    Sounds::Play(Concat("LetterSelect", number));  // a rising series
    // Ends a hop that is still under way, so that quick touches don't pile up and each hop starts
    // from the tile's place in the row.
    Tween::CompleteAll(tile);
    Tween::Jump(tile, {x, 0}, 90, 1, 0.4f);
  });
}

void BuildStartScreen() {
  constexpr float kStep = 132;
  SceneObject* screen = SceneObject::Make("Start");
  screen->Stretch();
  Resources::Make("ui/background", screen);

  SceneObject* greeting = SceneObject::Make("Greeting", screen);
  greeting->SetAnchor({0.5f, 0.62f});
  const std::vector<std::string> letters = Letters("WELCOME");
  for (int i = 0; i < static_cast<int>(letters.size()); ++i) {
    // Centres the row on the greeting: with 7 letters the first stands at 132 * (0 - 3) = -396,
    // the fourth at 0 and the last at 396. Numbers start at 1, so the sounds run from
    // "LetterSelect1" to "LetterSelect7".
    AddTile(greeting, letters[i], i + 1, kStep * (float(i) - float(letters.size() - 1) / 2));
  }

  SceneObject* close = Resources::Make("ui/wideButton", screen);
  if (!close) return;
  close->SetName("Close");
  close->SetAnchor({0.5f, 0.16f});
  SetText(close, "CLOSE");
  if (auto* button = close->GetBelow<Button>()) button->clicked.Add(close, [] { Program::End(); });
}

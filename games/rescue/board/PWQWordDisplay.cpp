/*
 * Keeps a row of letter tiles in step with the selection on the board, drawing them from a pool
 * and giving them back. A tile counts as shown as soon as it is fetched, but goes back to the pool
 * after its fade; both moves set the fillers anew. A tap on a letter changes nothing here: it goes
 * to the board, whose deselecting comes back through RemovingTile.
 */
#include "games/rescue/board/PWQWordDisplay.h"

#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/board/PWQGameUIController.h"

#include <algorithm>

namespace Pawlexa {

DESCRIBE(PWQWordDisplayTile, Component) {
  REQUIRED(myText, myButton);
}
DESCRIBE(PWQWordDisplay, Component) {
  REQUIRED(content, minWordText, pwqWordDisplayTileMoldkit);
  FIELDS(fillerTiles);
}

// Stops what still runs on the object first, so that an old fade and a new one do not pull at the
// same alpha.
static Tween FadeTo(SceneObject* object, float to) {
  Tween::KillAll(object);
  return Tween::Alpha(object, to, 0.25f).SetEase(Ease::kLinear);
}

static void ShowAtOnce(SceneObject* object) {
  Tween::KillAll(object);
  object->GetOrAdd<FadeGroup>()->SetAlpha(1);
}

void PWQWordDisplayTile::OnStart() {
  myButton->clicked.Add(this, &PWQWordDisplayTile::OnClick);
}

void PWQWordDisplayTile::SetLetter(PWQGameTile* tile) {
  myTile = tile;
  myText->SetText(ToUpper(std::string(1, tile->myCharacter())));
}

void PWQWordDisplayTile::OnClick() {
  auto* const board = PWQGameUIController::Instance();
  auto* const tile = dynamic_cast<PWQLetterTile*>(myTile.get());
  if (tile && board->AllowUserInput()) board->DeselectTile(tile);
}

void PWQWordDisplay::AddingTile(PWQGameTile* tile, bool skipAnimation) {
  GetTile(skipAnimation)->SetLetter(tile);
  RefreshContentAlpha();
}

void PWQWordDisplay::RemovingTile(const PWQGameTile* tile, bool skipAnimation) {
  const auto shown = std::ranges::find_if(
      currentDisplayTiles, [tile](auto* letter) { return letter->myTile.get() == tile; });
  if (shown != currentDisplayTiles.end()) ReturnTile(*shown, skipAnimation);
  RefreshContentAlpha();
}

void PWQWordDisplay::DeselectAllTiles() {
  while (!currentDisplayTiles.empty()) ReturnTile(currentDisplayTiles.front(), false);
  RefreshContentAlpha();
}

PWQWordDisplayTile* PWQWordDisplay::GetTile(bool skipAnimation) {
  // Tiles that are fading out are in neither list, so a new copy may be made while one is on its
  // way back.
  if (currentHiddenTiles.empty())
    currentHiddenTiles.push_back(
        SceneObject::Copy(pwqWordDisplayTileMoldkit, content)->Get<PWQWordDisplayTile>());
  PWQWordDisplayTile* const tile = currentDisplayTiles.emplace_back(currentHiddenTiles.front());
  currentHiddenTiles.erase(currentHiddenTiles.begin());

  ShowAtOnce(tile->object());
  if (!skipAnimation) FadeTo(tile->object(), 1).From(0.f);
  tile->object()->MoveToFront();
  tile->object()->SetActive(true);
  SetFillerTiles();
  return tile;
}

void PWQWordDisplay::ReturnTile(PWQWordDisplayTile* tile, bool skipAnimation) {
  // Has to happen at once and not after the fade: DeselectAllTiles loops until this list is empty.
  std::erase(currentDisplayTiles, tile);
  const auto hide = [this, tile] {
    tile->object()->SetActive(false);
    currentHiddenTiles.push_back(tile);
    SetFillerTiles();
  };
  if (skipAnimation) return hide();
  FadeTo(tile->object(), 0).OnComplete(this, hide);
}

void PWQWordDisplay::SetFillerTiles() {
  const int letters = int(currentDisplayTiles.size());
  for (int i = 0; i < std::ssize(fillerTiles); ++i) {
    // With a minimum of 3, one letter leaves i < 2 and so two fillers, two letters leave one, and
    // three leave none. An empty row shows none either.
    fillerTiles[i]->SetActive(letters >= 1 && i < minWordLength - letters);
    fillerTiles[i]->MoveToFront();
  }
  // The tutorial says so itself.
  if (!PWQGameUIController::Instance()->inFTUX)
    minWordText->SetActive(letters >= 1 && letters < minWordLength);
}

void PWQWordDisplay::RefreshContentAlpha() {
  // The last letter takes the whole strip with it; a new one cuts that fade short.
  if (currentDisplayTiles.empty())
    FadeTo(content, 0);
  else
    ShowAtOnce(content);
}

}  // namespace Pawlexa

/*
 * Turns a tile's status and highlight into its look. A change of either ends in ShowDisc, which
 * weighs them together: REMOVED outranks the highlight, and the highlight outranks HINT. The dots
 * are handled apart from that, by UpdateTile, from the open words of the level's Tile. Deserialize
 * only fills in values, so SetStatus and UpdateTile have to run after it before the screen agrees.
 */
#include "games/tiles/grid/ZVTLetterTile.h"

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"

ENUM_NAMES(KVQ::Tilewhirl::ZVTLetterTile::Status, DEFAULT, HINT, REMOVED)

namespace KVQ::Tilewhirl {

DESCRIBE(ZVTLetterTile, LetterTile) {
  REQUIRED(background, grid, restingFace, chosenFace, removedFace, front, petals);
  FIELDS(hintColor);
}

static constexpr float kFade = 0.2f;
static constexpr int kAboveTheLine = 2;

void ZVTLetterTile::OnCreated() {
  // Read before the disc is made transparent below, because a chosen tile fades back to this
  // colour.
  discColor_ = highlight->color();
  LetterTile::OnCreated();
  highlight->SetColor(discColor_.WithAlpha(0));  // the board is the same in every theme
  counterObjects = grid->children();
}

void ZVTLetterTile::SetStatus(Status newStatus) {
  status = newStatus;
  ShowDisc();
  if (status != Status::REMOVED) return background->SetColor({});
  Tween::Alpha(background->object(), 0.6f, kFade).InRealTime();
  Tween::KillAll(letterText->object());
  Tween::Tint(letterText->object(), {1, 1, 1, 0.35f}, kFade).InRealTime();
  Tween::MoveY(front->object(), 0, kFade);  // into the room of the dots
}

void ZVTLetterTile::SetHighlight(bool state) {
  // Without this, UnhighlightAllLetters would restart the tweens of every tile on the grid.
  if (state == isHiglighted()) return;
  LetterTile::SetHighlight(state);
  SetStatus(status);
}

void ZVTLetterTile::ShowDisc() {
  const bool removed = status == Status::REMOVED, chosen = isHiglighted() && !removed;
  background->SetSprite(removed ? removedFace : chosen ? chosenFace : restingFace);
  front->SetOrder(chosen ? kAboveTheLine : 0);
  const Color color = chosen                   ? discColor_
                      : status == Status::HINT ? hintColor
                                               : discColor_.WithAlpha(0);
  Tween::KillAll(highlight->object());
  // A pop that was killed halfway would otherwise leave the disc too small.
  highlight->object()->SetScale(1);
  Tween::Tint(highlight->object(), color, kFade).SetEase(Ease::kOutExpo).InRealTime();
  if (chosen)
    Tween::Scale(highlight->object(), 1, kFade).From(0.7f).SetEase(Ease::kOutBack).InRealTime();
}

void ZVTLetterTile::Leave(float delay) {
  // The status changes at once, so the tile can no longer be touched while its petals wait for the
  // delay.
  SetStatus(Status::REMOVED);
  After(delay, "petals", {this, [this] { petals->Play(); }});
  Tween::PunchScale(background->object(), {-0.25f, -0.25f}, 0.35f, 1).SetDelay(delay);
}

void ZVTLetterTile::UpdateTile() {
  const size_t open = tile->words.size();
  // With more open words than dots, say five words and four dots, no dots show at all rather than
  // a wrong number.
  grid->SetActive(open > 0 && open <= counterObjects.size() && !tile->removedRepeated);
  for (size_t i = 0; i < counterObjects.size(); ++i) counterObjects[i]->SetActive(i < open);
}

std::string ZVTLetterTile::Serialize() const {
  return Json().Set(STATUS_KEY, NameOf(status)).Set(TILE_KEY, tile->Serialize()).Write();
}

void ZVTLetterTile::Deserialize(const std::string& savedInfo) {
  const Json saved = Json::Parse(savedInfo).value_or(Json());
  // Text that does not parse becomes an empty Json, and an unknown status name keeps the present
  // status.
  status = ValueOf<Status>(saved[STATUS_KEY].Text()).value_or(status);
  tile->Deserialize(saved[TILE_KEY]);
}

}  // namespace KVQ::Tilewhirl

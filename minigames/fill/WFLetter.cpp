/*
 * Keeps the look and the state of one board cell, and of one life icon, in step. A cell's three
 * states all pass through Show, so colours, size and flags change together. Sew adds the coloured
 * patch separately, once a word has been accepted. The life icon remembers nothing itself and
 * reads its former state back from the heart's colour.
 */
#include "minigames/fill/WFLetter.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace KVQ::Minigames::WordFill {

DESCRIBE(WFLetter, Component) {
  REQUIRED(border, letter, patch);
  FIELDS(borderAvl, borderSel, borderUse, letterAvl, letterSel, letterUse);
}

char WFLetter::Letter() const {
  return letter->text()[0];
}

void WFLetter::SetLetter(char character) {
  letter->SetText(std::string(1, character));
}

void WFLetter::SetGridPos(int x, int y) {
  gridX = x;
  gridY = y;
}

// Sums the column and row distances, so (1,0) and (0,1) give 2 and diagonals do not count. A cell
// is not adjacent to itself either.
bool WFLetter::IsAdjacent(const WFLetter& other) const {
  return std::abs(gridX - other.gridX) + std::abs(gridY - other.gridY) == 1;
}

void WFLetter::SetAvailable() {
  Show(IsAvailable, 0.9f, borderAvl, letterAvl);
}

void WFLetter::SetUsed() {
  Show(IsUsed, 0.7f, borderUse, letterUse);
}

// The state argument refers to one of the three flags, so it has to be set after they are cleared.
// Exactly one flag is then true.
void WFLetter::Show(bool& state, float size, const Color& borderColor, const Color& letterColor) {
  IsAvailable = IsSelected = IsUsed = false;
  state = true;
  SetSize(size);
  border->SetColor(borderColor);
  letter->SetColor(letterColor);
}

void WFLetter::SetSize(float size) const {
  border->object()->SetScale(size);
  letter->object()->SetScale(size);
}

// Scales the patch up from nothing after the delay, so growing delays along a word make it appear
// letter by letter.
void WFLetter::Sew(const Color& cloth, float delay) const {
  patch->SetColor(cloth);
  patch->object()->SetActive(true);
  Tween::Scale(patch->object(), 1, 0.25f).From(Vec2{}).SetDelay(delay).SetEase(Ease::kOutBack);
}

// ---- a life ----

DESCRIBE(WFLifeIcon, Component) {
  REQUIRED(border, heart);
}

void WFLifeIcon::SetAlive(bool alive) const {
  // Must be read before the colours change below. The screen calls this on each refresh, and the
  // heart punches only on the call that turns it from alive to lost.
  const bool lost = !alive && heart->color() == Color();
  border->SetColor(alive ? Color() : Color{0, 0, 0, 1});
  heart->SetColor(alive ? Color() : Color{0.5f, 0.5f, 0.5f, 1});
  if (lost) Tween::PunchScale(object(), {0.4f, 0.4f}, 0.35f, 3);
}

}  // namespace KVQ::Minigames::WordFill

#include "minigames/fill/WFLetter.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace KVQ::Minigames::WordFill {

using This = WFLetter;
static const auto described = Describe<This, Component>("WFLetter")
                                  .Required("border", &This::border)
                                  .Required("letter", &This::letter)
                                  .Required("patch", &This::patch)
                                  .Field("borderAvl", &This::borderAvl)
                                  .Field("borderSel", &This::borderSel)
                                  .Field("borderUse", &This::borderUse)
                                  .Field("letterAvl", &This::letterAvl)
                                  .Field("letterSel", &This::letterSel)
                                  .Field("letterUse", &This::letterUse);

char This::Letter() const {
  return letter->text()[0];
}

void This::SetLetter(char character) {
  letter->SetText(std::string(1, character));
}

void This::SetGridPos(int x, int y) {
  gridX = x;
  gridY = y;
}

bool This::IsAdjacent(const WFLetter& other) const {
  return std::abs(gridX - other.gridX) + std::abs(gridY - other.gridY) == 1;
}

void This::SetAvailable() {
  Show(IsAvailable, 0.9f, borderAvl, letterAvl);
}

void This::SetSelected() {
  Show(IsSelected, 1, borderSel, letterSel);
}

void This::SetUsed() {
  Show(IsUsed, 0.7f, borderUse, letterUse);
}

void This::Show(bool& state, float size, const Color& borderColor, const Color& letterColor) {
  IsAvailable = IsSelected = IsUsed = false;
  state = true;
  SetSize(size);
  border->SetColor(borderColor);
  letter->SetColor(letterColor);
}

void This::SetSize(float size) const {
  border->object()->SetScale(size);
  letter->object()->SetScale(size);
}

void This::Sew(const Color& cloth, float delay) const {
  patch->SetColor(cloth);
  patch->object()->SetActive(true);
  Tween::Scale(patch->object(), 1, 0.25f).From(Vec2{}).SetDelay(delay).SetEase(Ease::kOutBack);
}

// ---- a life ----

static const auto describedLife = Describe<WFLifeIcon, Component>("WFLifeIcon")
                                      .Required("border", &WFLifeIcon::border)
                                      .Required("heart", &WFLifeIcon::heart);

void WFLifeIcon::SetAlive(bool alive) const {
  const bool lost = !alive && heart->color() == Color();
  border->SetColor(alive ? Color() : Color{0, 0, 0, 1});
  heart->SetColor(alive ? Color() : Color{0.5f, 0.5f, 0.5f, 1});
  if (lost) Tween::PunchScale(object(), {0.4f, 0.4f}, 0.35f, 3);
}

}  // namespace KVQ::Minigames::WordFill

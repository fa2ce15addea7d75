/*
 * Lends one highlight at a time to a tutorial's stage and puts it back where it was.
 * HighlightByIndex saves the parent, world position, layer and sibling index in a single set of
 * fields, so UnhighlightCurrent has to run before the next highlight is taken.
 */
#include "ui/windows/backdrop/PanelryMonolithTutorialHighlights.h"

#include "engine/scene/Type.h"
#include "engine/ui/layout/Row.h"

DESCRIBE(PanelryMonolithTutorialHighlights, Component) {
  FIELDS(Highlights);
}

static void SetLayout(const SceneObject* parent, bool on) {
  if (Row* const row = parent->Get<Row>()) row->SetEnabled(on);
}

SceneObject* PanelryMonolithTutorialHighlights::HighlightByIndex(int index, SceneObject* stage,
                                                                 bool) {
  SceneObject* const highlight =
      index >= 0 && index < std::ssize(Highlights) ? Highlights[index].get() : nullptr;
  if (!highlight) return nullptr;
  currentHighlightIndex_ = index;
  // All of this is read before the move, because SetParent and SetLayer below change it.
  currentParent_ = highlight->parent();
  currentPos_ = highlight->worldPosition();
  currentLayer_ = highlight->layer();
  currentSiblingIndex_ = highlight->index();

  // Its neighbours stay where they are.
  SetLayout(currentParent_, false);
  highlight->SetParent(stage);
  highlight->SetLayer(stage->layer());
  return highlight;
}

void PanelryMonolithTutorialHighlights::UnhighlightCurrent() {
  if (currentHighlightIndex_ < 0 || !currentParent_) return;
  if (SceneObject* const highlight = Highlights[currentHighlightIndex_]) {
    // The parent comes first: the sibling index only has meaning among that parent's children. The
    // row is switched on again last, once the order is restored.
    highlight->SetParent(currentParent_);
    highlight->SetWorldPosition(currentPos_);
    highlight->SetLayer(currentLayer_);
    highlight->SetIndex(currentSiblingIndex_);
  }
  SetLayout(currentParent_, true);
}

/*
 * Keeps the current page within range and brings pages, dots, number and arrows into line with it.
 * The arrows, the dots, Load and OnEnabled all go through SetPage, which first calls
 * CreatePageDots, so that a changed page count takes effect there, and fires PageIndexChanged
 * last. Dots are reused: further ones are added when needed and surplus ones hidden.
 */
#include "common/lists/PanelryPageDisplay.h"

#include "common/AmountText.h"
#include "engine/data/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(PanelryPageDisplay, Component) {
  REQUIRED(pageDotMoldkit, dotGridTransform);
  FIELDS(maxPageDots, button_left, button_right, pages, pageNumbering, refreshOnEnable,
         hideControls);
}

void PanelryPageDisplay::OnCreated() {
  if (button_left) button_left->clicked.Add(this, &PanelryPageDisplay::PageLeft);
  if (button_right) button_right->clicked.Add(this, &PanelryPageDisplay::PageRight);
  CreatePageDots();
}

void PanelryPageDisplay::Load(const std::vector<SceneObject*>& newPages) {
  pages.assign(newPages.begin(), newPages.end());
  SetPage(0, true);
}

int PanelryPageDisplay::NumPages() const {
  // -1 stands for a count that was not set.
  return numPages_ == -1 ? static_cast<int>(pages.size()) : numPages_;
}

void PanelryPageDisplay::CreatePageDots() {
  if (pages.empty()) return;
  dotGridTransform->SetActive(!numbered());
  if (pageNumbering) pageNumbering->object()->SetActive(numbered());
  if (numbered()) return;

  const int count = NumPages();
  // Starts after the existing dots, so that each keeps the index its click handler captured.
  for (int i = static_cast<int>(pageDots_.size()); i < count; ++i) {
    const SceneObject* const dot = SceneObject::Copy(pageDotMoldkit, dotGridTransform);
    pageDots_.push_back(dot->Get<Button>());
    pageDots_.back()->clicked.Add(this, [this, i] { SetPage(i); });
  }
  const bool alone = hideControls && count == 1;
  for (int i = 0; i < std::ssize(pageDots_); ++i)
    pageDots_[i]->object()->SetActive(i < count && !alone);
  if (!hideControls) return;
  for (Button* arrow : {button_left.get(), button_right.get()})
    if (arrow) arrow->object()->SetActive(!alone);
}

void PanelryPageDisplay::SetPage(int index, bool force) {
  CreatePageDots();
  const int count = NumPages();
  // The lower bound is applied last: without pages, count - 1 is -1 and the index still becomes 0.
  index = std::max(std::min(index, count - 1), 0);
  // The index starts at 0, so showing page 0 for the first time needs force.
  if (index == currentPageIndex_ && !force) return;
  currentPageIndex_ = index;

  if (numbered()) {
    pageNumbering->SetText(Concat(TwoDigits(index + 1), "/", TwoDigits(count)));
  } else {
    for (int i = 0; i < std::ssize(pages); ++i)
      if (pages[i]) pages[i]->SetActive(i == index);
    for (int i = 0; i < std::ssize(pageDots_); ++i) pageDots_[i]->SetInteractable(i != index);
  }
  if (button_left) button_left->SetInteractable(index > 0);
  if (button_right) button_right->SetInteractable(index < count - 1);
  PageIndexChanged(index);
}

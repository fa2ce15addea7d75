/*
 * Steps through the rules page by page. On creation the full list of pages is cut down to those
 * that apply, and the step buttons then move an index through that shorter list. The forward
 * button closes the popup from the last page.
 */
#include "games/blocks/popups/TKQHowToPlayPopup.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/blocks/pieces/ShapeInfo.h"

namespace Tessarock {

DESCRIBE(TKQHowToPlayPopup, WGHowToPlayPopup) {
  REQUIRED(closeButton, backButton, forwardButton, forwardButtonText, forwardButtonArrow);
  FIELDS(pages);
}

void TKQHowToPlayPopup::OnCreated() {
  closeButton->clicked.Add(this, &TKQHowToPlayPopup::OnClosePressed);
  backButton->clicked.Add(this, &TKQHowToPlayPopup::OnBackwardPressed);
  forwardButton->clicked.Add(this, &TKQHowToPlayPopup::OnForwardPressed);
  ProcessPages();
  OpenPage(currentIndex);
}

void TKQHowToPlayPopup::ProcessPages() {
  // The cut is made in a copy, since OpenPage still needs the full list to hide the pages left
  // out.
  processedPages = pages;
  if (!ShapeInfo::IsRotationAllowed()) processedPages.erase(processedPages.begin() + 1);
  if (!onlyFirstPage) return;
  processedPages.resize(1);
  backButton->object()->SetActive(false);
  SceneObject* const close = forwardButton->object();
  const float height = close->anchored().y;
  close->SetAnchor({0.5f, 0});
  close->SetAnchored({0, height});
}

void TKQHowToPlayPopup::OpenPage(int index) {
  currentIndex = index;
  for (SceneObject* const page : pages) page->SetActive(page == processedPages[size_t(index)]);
  SetForwardButtonText(index);
  backButton->SetInteractable(index > 0);
}

void TKQHowToPlayPopup::SetForwardButtonText(int index) {
  const bool more = index + 1 < std::ssize(processedPages);
  forwardButtonArrow->SetActive(more);
  if (onlyFirstPage) return forwardButtonText->SetText("CLOSE");
  // With three pages, index 0 gives "NEXT (1/3)" and index 2 gives "CLOSE (3/3)".
  forwardButtonText->SetText(
      Format("{0} ({1}/{2})", more ? "NEXT" : "CLOSE", index + 1, processedPages.size()));
}

void TKQHowToPlayPopup::OnForwardPressed() {
  if (currentIndex + 1 == std::ssize(processedPages)) return CloseWindow();
  OpenPage(currentIndex + 1);
}

}  // namespace Tessarock

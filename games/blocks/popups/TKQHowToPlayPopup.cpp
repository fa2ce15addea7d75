#include "games/blocks/popups/TKQHowToPlayPopup.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/blocks/pieces/ShapeInfo.h"

namespace Tessarock {

using This = TKQHowToPlayPopup;

static const auto described = Describe<This, WGHowToPlayPopup>("TKQHowToPlayPopup")
                                  .Required("closeButton", &This::closeButton)
                                  .Required("backButton", &This::backButton)
                                  .Required("forwardButton", &This::forwardButton)
                                  .Required("forwardButtonText", &This::forwardButtonText)
                                  .Required("forwardButtonArrow", &This::forwardButtonArrow)
                                  .Field("pages", &This::pages);

void This::OnCreated() {
  closeButton->clicked.Add(this, &This::OnClosePressed);
  backButton->clicked.Add(this, &This::OnBackwardPressed);
  forwardButton->clicked.Add(this, &This::OnForwardPressed);
  ProcessPages();
  OpenPage(currentIndex);
}

void This::ProcessPages() {
  processedPages = pages;
  if (!ShapeInfo::IsRotationAllowed()) processedPages.erase(processedPages.begin() + 1);
}

void This::OpenPage(int index) {
  currentIndex = index;
  for (SceneObject* const page : pages) page->SetActive(page == processedPages[size_t(index)]);
  SetForwardButtonText(index);
  backButton->SetInteractable(index > 0);
}

void This::SetForwardButtonText(int index) {
  const bool more = index + 1 < std::ssize(processedPages);
  forwardButtonArrow->SetActive(more);
  forwardButtonText->SetText(
      Format("{0} ({1}/{2})", more ? "NEXT" : "CLOSE", index + 1, processedPages.size()));
}

void This::OnBackwardPressed() {
  OpenPage(std::max(0, currentIndex - 1));
}

void This::OnForwardPressed() {
  if (currentIndex + 1 == std::ssize(processedPages)) return CloseWindow();
  OpenPage(currentIndex + 1);
}

}  // namespace Tessarock

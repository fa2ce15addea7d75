#include "features/wordiq/screens/WordIQInfoPopup.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>

using This = WordIQInfoPopup;
static const auto described = Describe<This, Component>("WordIQInfoPopup")
                                  .Required("info", &This::info)
                                  .Required("closeButton", &This::closeButton)
                                  .Function("Close", &This::Close);

void This::OnEnabled() {
  const std::string paragraphs[] = {
      Localization::Localize("word_iq_info_popup_text_1",
                             "Studies have shown that playing #game-name can help improve Your "
                             "Word IQ"),
      Localization::Localize("word_iq_info_popup_text_2",
                             "Learn New Words, complete your collection and advance your "
                             "intellectual prowess"),
      Localization::Localize("word_iq_info_popup_text_3",
                             "Gain more Word IQ by clearing levels accurately")};
  for (size_t i = 0; i < std::min(info.size(), std::size(paragraphs)); ++i)
    info[i]->SetText(paragraphs[i]);
}

void This::OnStart() {
  closeButton->clicked.Add(this, &This::Close);
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}

/*
 * Writes the localized paragraphs into the popup's labels whenever it is enabled, and lets the
 * button close it.
 */
#include "features/wordiq/screens/WordIQInfoPopup.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

#include <algorithm>

DESCRIBE(WordIQInfoPopup, Popup) {
  REQUIRED(info, closeButton);
}

void WordIQInfoPopup::OnEnabled() {
  const std::string paragraphs[] = {
      Localization::Localize("word_iq_info_popup_text_1",
                             "Playing #game-name helps improve Your Word IQ"),
      Localization::Localize("word_iq_info_popup_text_2",
                             "Learn New Words, complete your collection and advance your "
                             "intellectual prowess"),
      Localization::Localize("word_iq_info_popup_text_3",
                             "Gain more Word IQ by clearing levels accurately")};
  // The labels need not number three: with two, the last paragraph is left out, and a fourth label
  // would keep its own text.
  for (size_t i = 0; i < std::min(info.size(), std::size(paragraphs)); ++i)
    info[i]->SetText(paragraphs[i]);
}

void WordIQInfoPopup::OnStart() {
  closeButton->clicked.Add(this, &WordIQInfoPopup::Close);
}

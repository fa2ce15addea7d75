/*
 * Lists the extra words found so far and records that the player has looked at them, which
 * ExtraWord later reports with the facts of the completed level. The info button is left out where
 * extra words bring no golden apples.
 */
#include "words/extra/WGExtraWordsFoundPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/data/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/windows/KVQWindow.h"
#include "words/extra/ExtraWord.h"
#include "words/extra/WGExtraWordsInfoPopup.h"

#include <algorithm>

DESCRIBE(WGExtraWordsFoundPopup, Component) {
  REQUIRED(infoButton, closeButton, wordListingLabel);
}

void WGExtraWordsFoundPopup::OnStart() {
  if (!ExtraWord::PaysHere()) LeaveOutInfo();  // it tells what they bring
  infoButton->clicked.Add(this, &WGExtraWordsFoundPopup::OnClick_Info);
  closeButton->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
  const ExtraWord* const extraWords = ExtraWord::instance();
  if (extraWords && !extraWords->extraWordsFound.empty()) {
    // Sorted as a copy, because the original keeps the order of finding.
    std::vector<std::string> words = extraWords->extraWordsFound;
    std::sort(words.begin(), words.end());
    wordListingLabel->SetText(Join(words, ", "));
  }
  ExtraWord::SetHasViewedWordList(true);
}

// The card ends below the page then.
void WGExtraWordsFoundPopup::LeaveOutInfo() {
  SceneObject* const info = infoButton->object();
  info->SetActive(false);
  // Takes away the button's height and 30 more: a button 70 high shortens its parent by 100.
  info->parent()->SetSize(info->parent()->size() - Vec2{0, info->height() + 30});
}

void WGExtraWordsFoundPopup::OnClick_Info() {
  // The function given here brings this window back, as it closes itself below.
  WGExtraWordsInfoPopup::Open([] { MetaGame().ShowNext<WGExtraWordsFoundPopup>(); });
  KVQWindow::CloseWindow(object());
}

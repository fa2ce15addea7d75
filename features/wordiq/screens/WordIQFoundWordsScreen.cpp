/*
 * Shows the found words of one length on a grid of cells that are made once and reused for each
 * page. ShowFoundWordsList fetches and sorts the words and sets up the pages; OnPageChanged then
 * writes the right slice into the cells. A tap passes the cell's current text on to the
 * definitions.
 */
#include "features/wordiq/screens/WordIQFoundWordsScreen.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/lists/PanelryPageDisplay.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "features/wordiq/WordIQManager.h"
#include "features/wordiq/screens/WordIQFoundWordsMenu.h"
#include "words/definitions/WGDefinitionManager.h"

#include <algorithm>

DESCRIBE(WordIQFoundWordsScreen, Component) {
  REQUIRED(nLetterWords, wordsFound, grid, cellMoldkit, pageDisplay);
  FIELDS(cellsPerPage);
  FUNCTIONS(Hide);
}

// Called both on creation and before a list is shown, so the cells exist whichever comes first;
// the flag keeps a second call from adding more.
void WordIQFoundWordsScreen::Init() {
  if (std::exchange(hasInitialized, true)) return;
  for (int i = 0; i < cellsPerPage; ++i) {
    const SceneObject* const cell = SceneObject::Copy(cellMoldkit, grid);
    gridTexts.emplace_back(cell->GetBelow<Label>());
    // The text is read at the time of the tap, because the same cell holds another word on another
    // page.
    cell->Get<Button>()->clicked.Add(this, [this, i] { OnClick_Word(gridTexts[i]->text()); });
  }
  pageDisplay->maxPageDots = 0;
  pageDisplay->PageIndexChanged.Add(this, &WordIQFoundWordsScreen::OnPageChanged);
}

void WordIQFoundWordsScreen::ShowFoundWordsList(int numLetters) {
  Init();
  WordIQManager& iq = *WordIQManager::Instance();
  foundWords = iq.GetFoundWords(numLetters);
  // Sorts by the word without accents, then by the word itself, so accented words stand beside
  // their plain forms and ties have a fixed order.
  std::ranges::sort(foundWords, {},
                    [](const std::string& word) { return std::pair(StripAccents(word), word); });
  const int count = static_cast<int>(foundWords.size());
  nLetterWords->SetText(
      ToUpper(Format(Localization::Localize("x_letter_words", "{0} Letter Words"), numLetters)));
  wordsFound->SetText(
      Format("{0} / {1}", AmountText(count), AmountText(iq.GetPossibleWordsCount(numLetters))));
  // Rounds up: 37 words at 18 a page give (37 + 17) / 18 = 3 pages, and no words give 0.
  pageDisplay->SetNumPages((count + cellsPerPage - 1) / cellsPerPage);
  pageDisplay->SetPage(0, true);
  object()->SetActive(true);
}

void WordIQFoundWordsScreen::OnPageChanged(int currentPageIndex) {
  // The first word of the page: page 2 with 18 cells starts at word 36. Cells past the last word
  // are switched off and keep their old text.
  size_t word = currentPageIndex * gridTexts.size();
  for (Label* const text : gridTexts) {
    auto* const cell = text->object()->GetAbove<Button>();
    cell->object()->SetActive(word < foundWords.size());
    if (word >= foundWords.size()) continue;
    cell->SetInteractable(WGDefinitionManager::Explains(foundWords[word]));
    text->SetText(foundWords[word++]);
  }
}

void WordIQFoundWordsScreen::OnClick_Word(const std::string& word) {
  WGDefinitionManager* const definitions = WGDefinitionManager::Instance();
  if (!definitions) return;
  if (auto* const menu = object()->GetAbove<WordIQFoundWordsMenu>()) menu->LetFlyoutsPass();
  definitions->displayDefinition(word, true);
}

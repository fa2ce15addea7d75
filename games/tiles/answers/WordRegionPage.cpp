/*
 * Builds and lays out one page of answer lines and remembers which are revealed. Init must come
 * before Load, which copies the moldkits it stores. Words revealed by ShowAnwer or already
 * complete when loaded go into one set, from which RestoreAnswers redraws the lines.
 */
#include "games/tiles/answers/WordRegionPage.h"

#include "words/board/Cell.h"
#include "words/board/DecentColumns.h"
#include "words/board/LineWord.h"

#include <algorithm>

namespace KVQ::Tilewhirl {

DESCRIBE(WordRegionPage, WordRegionBase) {}

void WordRegionPage::Init(SceneObject* lineMoldkit, SceneObject* cellMoldkit,
                          SceneObject* safeArea) {
  lineWord = lineMoldkit;
  cell = cellMoldkit;
  safeAreaWithinParent = safeArea;
  answers.clear();
}

void WordRegionPage::Load(std::span<const std::string> wordList,
                          std::span<const std::string> wordListLevelProgress) {
  numWords = static_cast<int>(wordList.size());
  // Ten words make two columns of five; eleven make three columns of up to four.
  numCol = numWords >= 11 ? 3 : 2;
  numRow = (numWords + numCol - 1) / numCol;
  // The last line of a column is its longest.
  maxCellInWidth = numWords % numCol ? static_cast<int>(wordList.back().size()) : 0;
  // Seven words in two columns make four rows: the fourth word is added here, and the seventh,
  // ending the short column, was counted above.
  for (int last = numRow; last <= numWords; last += numRow)
    maxCellInWidth += static_cast<int>(wordList[last - 1].size());
  RecalculateCellSize();

  // KeepDecent may move words, so it works on a copy and wordList keeps the order of the saved
  // letters.
  std::vector<std::string> shown(wordList.begin(), wordList.end());
  KeepDecent(shown, numRow);
  for (const std::string& word : shown) {
    auto* const line = SceneObject::Copy(lineWord, object())->Get<LineWord>();
    line->answer = ToUpper(word);
    line->cellSize = cellSize;
    line->SetLineWidth();
    line->Build(cell, true);
    // Progress is found by the word's place in wordList, not by its line, as the two orders may
    // differ.
    if (!wordListLevelProgress.empty())
      line->SetProgress(
          wordListLevelProgress[std::ranges::find(wordList, word) - wordList.begin()]);
    if (line->isShown) answers.insert(line->answer);
    lines.push_back(line);
  }
  SetLinesPosition();  // now, as a page that is hidden next would never get to it
}

// A lone word stands in the middle, not in the first of two columns.
void WordRegionPage::SetLinesPosition() {
  if (lines.size() == 1) startFirstColX = (getSafeAreaRect().size().x - lines[0]->lineWidth) / 2;
  WordRegionBase::SetLinesPosition();
}

// The match is exact, against the upper-case text that Load gave each line.
LineWord* WordRegionPage::FindLine(std::string_view answer) const {
  for (LineWord* const line : lines)
    if (line->answer == answer) return line;
  return nullptr;
}

void WordRegionPage::ShowAnwer(const std::string& answer) {
  // Insertion fails for a word already in the set, so a repeated answer does nothing.
  if (!answers.insert(answer).second) return;
  LineWord* const line = FindLine(answer);
  if (line && !line->isShown) line->ShowAnswer(0);
}

void WordRegionPage::RestoreAnswers() {
  for (LineWord* const line : lines) {
    if (!answers.contains(line->answer)) continue;
    line->SetAnswer();
    for (Cell* const letter : line->cells) letter->MarkFound();
  }
}

}  // namespace KVQ::Tilewhirl

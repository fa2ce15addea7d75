/*
 * Spreads a level's answers over pages and turns to the page where something is revealed. Load
 * only starts a routine, which makes one page per frame, so lines appear over several frames. Save
 * writes the letters in the order of wordList, and the next loading hands them out by the same
 * order. Reveals go through GlanceAt, which shows the right page and sets a timer to return to the
 * page the player was on.
 */
#include "games/tiles/answers/ZVTWordRegion.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "common/lists/PanelryPageDisplay.h"
#include "engine/scene/Resources.h"
#include "engine/ui/graphics/Label.h"
#include "games/tiles/answers/WordRegionPage.h"
#include "games/tiles/level/ZVTLevelProgress.h"
#include "games/tiles/play/ZVTMainController.h"
#include "ui/audio/Play.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"

#include <algorithm>
#include <cmath>

namespace KVQ::Tilewhirl {

DESCRIBE(ZVTWordRegion, Component) {
  REQUIRED(levelText, lineWordMoldkit, cell, page, pageDisplay, safeAreaWithinParent);
  FIELDS(pagerHeight);
}

static constexpr std::string_view kTurnBack = "TurnBack";

// ---- loading and saving ----

void ZVTWordRegion::Load(ZVTLevel* shown) {
  level = shown;
  StartRoutine(LoadStepline());
}

Routine ZVTWordRegion::LoadStepline() {
  co_await EndOfFrame();
  levelText->SetText(Format("LEVEL {0}", App::Player()->level()));
  wordList = level->SortedWords();
  if (CompanyDevices::CompanyDevice()) Log::Info("[\"", Join(wordList, "\",\""), "\"]");
  if (wordList.size() > MaxWordsPerPage) {
    // Makes room for the pager below. With a centred pivot and a height of 60, the area loses 60
    // and moves up 30, so its top stays and its bottom rises by 60.
    safeAreaWithinParent->SetSizeDelta(safeAreaWithinParent->sizeDelta() - Vec2{0, pagerHeight});
    safeAreaWithinParent->SetAnchored(safeAreaWithinParent->anchored() + Vec2{0, pagerHeight / 2});
  }

  using Texts = std::span<const std::string>;
  const Texts saved = level->progress().wordRegionLetters;
  std::vector<SceneObject*> pageObjects;
  for (size_t first = 0; first < wordList.size(); first += MaxWordsPerPage) {
    // The last page takes what is left: at 12 to a page, 27 words give 12, 12 and 3.
    const size_t count = std::min(MaxWordsPerPage, wordList.size() - first);
    SceneObject* const made = SceneObject::Copy(page->object(), safeAreaWithinParent);
    made->SetActive(first == 0);
    pageObjects.push_back(made);
    pages.push_back(made->Get<WordRegionPage>());
    pages.back()->Init(lineWordMoldkit, cell, safeAreaWithinParent);
    // Saved letters are matched to words by position alone, so they are used only if there is one
    // entry for each word; otherwise the page starts without any.
    pages.back()->Load(Texts(wordList).subspan(first, count),
                       saved.size() == wordList.size() ? saved.subspan(first, count) : Texts());
    co_await EndOfFrame();  // one page is work enough for a frame
  }
  numPages = static_cast<int>(pages.size());
  pageDisplay->object()->SetActive(numPages > 1);
  pageDisplay->Load(pageObjects);
}

void ZVTWordRegion::Save(ZVTLevel& saved) const {
  // Emptied first, as the loop appends. A word that has no line yet adds no entry, and a list that
  // falls short is then passed over when loading.
  saved.progress().ResetWordRegionLetters();
  for (const std::string& word : wordList)
    if (const LineWord* const line = GetLineWord(word))
      saved.progress().wordRegionLetters.push_back(line->GetProgress());
}

// ---- revealing ----

LineWord* ZVTWordRegion::GetLineWord(std::string_view answer) const {
  for (const WordRegionPage* const each : pages)
    if (LineWord* const line = each->FindLine(answer)) return line;
  return nullptr;
}

// Goes by page and then by line, so hints finish the earlier pages first.
LineWord* ZVTWordRegion::FirstOpenLine() const {
  for (const WordRegionPage* const each : pages)
    for (LineWord* const line : each->lines)
      if (!line->isShown) return line;
  return nullptr;
}

void ZVTWordRegion::ShowAnswer(const std::string& answer) {
  WordRegionPage* const found = GlanceAt(answer);
  if (!found)
    return Log::Error(Format("ZVTWordRegion : LineWord not found for answer {0}", answer));
  found->ShowAnwer(answer);
}

void ZVTWordRegion::ShowHint(bool, LineWord* line, Cell* hidden) {
  // A line passed in means a free letter for that line; without one this is a hint, and goes to
  // the first open line.
  const bool isFreeLetter = line;
  if (!line) line = FirstOpenLine();
  if (!line) return pageDisplay->SetToPage(0);
  GlanceAt(line->answer);
  // A hint leaves the player on its page, while a free letter turns back. This must follow
  // GlanceAt, which sets the timer.
  if (!isFreeLetter) CancelTimer(kTurnBack);
  if (const Cell* const revealed = line->ShowHintGetCell(hidden)) {
    Resources::Make("games/tiles/Sparks", revealed->object())->DestroyAfter(1);
    PlaySound("TileFreeLetter");
  }
  // The letter may have been the last one missing, and then the word has to count as answered.
  if (line->isShown) ZVTMainController::Instance()->CheckAnswer(line->answer, {});
}

// ---- pages ----

WordRegionPage* ZVTWordRegion::TurnTo(std::string_view answer) {
  for (size_t i = 0; i < pages.size(); ++i) {
    if (!pages[i]->ContainsLine(answer)) continue;
    pageDisplay->SetToPage(static_cast<int>(i));
    return pages[i];
  }
  return nullptr;
}

WordRegionPage* ZVTWordRegion::GlanceAt(std::string_view answer) {
  // Noted only when no return is pending, and before TurnTo changes the page. If words on pages 1
  // and 2 are revealed in quick succession from page 0, the way back still leads to 0, not to 1.
  if (!HasTimer(kTurnBack)) ownPage_ = pageDisplay->currentPageIndex();
  After(1.5, kTurnBack, {this, [this] {
                           const auto& lines = pages[static_cast<size_t>(ownPage_)]->lines;
                           // A page with nothing left to find is not worth returning to, so the
                           // player stays where the word was.
                           if (!std::ranges::all_of(lines, &LineWord::isShown))
                             pageDisplay->SetToPage(ownPage_);
                         }});
  return TurnTo(answer);
}

void ZVTWordRegion::OnResized() {
  for (WordRegionPage* const each : pages) each->ScaleToFit();
}

void ZVTWordRegion::OnDragEnd(const Pointer& pointer) {
  const Vec2 way = pointer.position - pointer.pressedAt;
  // Only a mostly sideways drag turns the page: 80 left and 30 up goes to the right-hand page,
  // while 20 across and 60 down does nothing. A tie does nothing either.
  if (std::abs(way.x) <= std::abs(way.y)) return;
  way.x > 0 ? pageDisplay->PageLeft() : pageDisplay->PageRight();
}

}  // namespace KVQ::Tilewhirl

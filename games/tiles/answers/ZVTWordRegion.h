#pragma once
// The answers of the level, on pages that a swipe or the arrows turn. Whatever is revealed, its
// page comes to the front: for a moment, unless the player has bought it or is done with his own. A
// line that hints complete goes to the controller as a found answer.

#include "app/KestrelSingleton.h"
#include "engine/ui/touch/Pointer.h"

#include <string>
#include <vector>

class Cell;
class LineWord;
class PanelryPageDisplay;

namespace KVQ::Tilewhirl {

class WordRegionPage;
class ZVTLevel;

class ZVTWordRegion : public KestrelSingleton<ZVTWordRegion>, public DragHandler {
 public:
  static constexpr size_t MaxWordsPerPage = 12;

  Ref<Label> levelText;
  SceneObject *lineWordMoldkit = nullptr, *cell = nullptr;
  Ref<WordRegionPage> page;  // inactive, to be copied
  Ref<PanelryPageDisplay> pageDisplay;
  Ref<SceneObject> safeAreaWithinParent;
  float pagerHeight = 0;  // which the lines leave free when there are several pages

  std::vector<Ref<WordRegionPage>> pages;
  int numPages = -1;  // until all are built

  void Load(ZVTLevel* shown);
  void Save(ZVTLevel& saved) const;

  LineWord* GetLineWord(std::string_view answer) const;
  void ShowAnswer(const std::string& answer);
  // Without a line the shortest open one; without a cell its first hidden one.
  void ShowHint(bool free, LineWord* line, Cell* hidden);
  WordRegionPage* TurnTo(std::string_view answer);  // none when no page has it

  void OnResized() override;
  void OnDragEnd(const Pointer& pointer) override;

 private:
  Routine LoadStepline();
  LineWord* FirstOpenLine() const;
  WordRegionPage* GlanceAt(std::string_view answer);  // and then back to the player's page

  ZVTLevel* level = nullptr;  // the controller's
  std::vector<std::string> wordList;
  int ownPage_ = 0;  // during a glance: where he was
};

}  // namespace KVQ::Tilewhirl

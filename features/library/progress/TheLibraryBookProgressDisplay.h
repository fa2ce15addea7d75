#pragma once
// The chapters of one book of levels as a strip of cells, each with its numeral and how far the
// player has come in it.

#include "engine/scene/Component.h"

enum class ProgressState { COMPLETED, CURRENT, FUTURE };

class TheLibraryBookProgressElement : public Component {
 public:
  Ref<SceneObject> highlight, darkenOverlay, progressObject, checkMark;
  Ref<Label> progressText, chapterText;
  Ref<Button> button;
  std::vector<Ref<Graphic>> graphicsToDarken;

  void Setup(int chapter, float completeProgress, ProgressState state, bool interactable,
             Callback<void(int chapter)> chapterClickAction);
  void ToggleChapterSelected(bool isOn, bool dimOthers);
  static std::string RomanNumeralize(int number);

  void OnCreated() override;

 private:
  int chapterDisplayed = 0;
  Callback<void(int)> ChapterClickAction;
  std::vector<Color> firstColors_;
};

class TheLibraryBookProgressDisplay : public Component {
 public:
  using Click = Callback<void(int bookIndex, int chapter)>;

  SceneObject* elementMoldkit = nullptr;
  Ref<Graphic> chapterBackground;
  Color darkenedBackgroundColor;

  void Setup(int bookIndex, ProgressState state, Click onChapterItemClicked);
  void SetupElementsForCompletedBook(int bookIndex);
  void SetupElementsForCurrentBook();
  void SetupElementsForFutureBook(int bookIndex) { SetupElements(bookIndex, 0, 0); }
  void ToggleChapterSelected(int chapter);

 private:
  // Chapters before `current` are done, those after it to come.
  void SetupElements(int bookIndex, int current, float progress);

  int displayedBookIndex = -1;
  Click OnChapterItemClicked;
  std::vector<Ref<TheLibraryBookProgressElement>> elements_;
};

#pragma once
// The found words of one length, page by page, inside the Word IQ menu. A tap on a word tells what
// it means, if that is known and fit for all.

#include "engine/scene/Component.h"

class PanelryPageDisplay;

class WordIQFoundWordsScreen : public Component {
 public:
  Ref<Label> nLetterWords, wordsFound;
  Ref<SceneObject> grid;
  SceneObject* cellMoldkit = nullptr;  // a button with a label
  int cellsPerPage = 18;
  Ref<PanelryPageDisplay> pageDisplay;

  void ShowFoundWordsList(int numLetters);
  void Hide() { object()->SetActive(false); }
  void OnPageChanged(int currentPageIndex);
  void OnClick_Word(const std::string& word);

  void OnCreated() override { Init(); }

 private:
  void Init();

  std::vector<Ref<Label>> gridTexts;  // in reading order
  std::vector<std::string> foundWords;
  bool hasInitialized = false;
};

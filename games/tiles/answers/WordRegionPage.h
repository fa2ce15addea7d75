#pragma once
// Up to twelve answer lines, in two or three columns. While it is out of sight its lines stand
// still, so it puts them in order each time it shows.

#include "words/board/WordRegionBase.h"

#include <set>
#include <span>
#include <string>

namespace KVQ::Tilewhirl {

class WordRegionPage : public WordRegionBase {
 public:
  void Init(SceneObject* lineMoldkit, SceneObject* cellMoldkit, SceneObject* safeArea);
  // The words by length, and their saved letters or none.
  void Load(std::span<const std::string> wordList,
            std::span<const std::string> wordListLevelProgress);

  LineWord* FindLine(std::string_view answer) const;
  bool ContainsLine(std::string_view answer) const { return FindLine(answer); }
  void ShowAnwer(const std::string& answer);
  void RestoreAnswers();

  void OnEnabled() override { RestoreAnswers(); }
  void SetLinesPosition() override;

 private:
  SceneObject *lineWord = nullptr, *cell = nullptr;
  std::set<std::string> answers;  // that are revealed
};

}  // namespace KVQ::Tilewhirl

#pragma once
// The debug actions of the games with a letter wheel: finish a level or a chapter, start a level
// again, tell what is known about it. Only test devices reach them.

#include "app/behavior/HackBehavior.h"

#include <vector>

class GameLevel;

class LetterWheelHackBehavior : public HackBehavior {
 public:
  void Hack_CompleteLevelBehavior() override;
  void Hack_CompleteChapterBehavior() override;
  void AppendGameLevelInfo(std::string& text) const override;

 protected:
  virtual void AppendWords(const GameLevel& level, std::string& text) const = 0;
  static std::string AsList(const std::vector<std::string>& words);
};

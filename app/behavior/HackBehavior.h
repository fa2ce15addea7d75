#pragma once
// The running game's part in the debug pages, which only test devices can open: finish or restart a
// level, show what is known about it.

#include <string>
#include <string_view>

class HackBehavior {
 public:
  virtual ~HackBehavior() = default;

  std::string SR_ChapterName() const { return "Sr_chapter overload not set"; }
  virtual void Hack_CompleteLevelBehavior();
  virtual void Hack_CompleteChapterBehavior();
  virtual void Hack_RestartLevel();
  virtual void Hack_OnLevelChanged();  // the player's level was set by hand
  virtual void ResetPlayer() {}
  void SetInfinityMode(bool on);  // Nothing calls this yet.

  // The type name of the game's own debug page.
  virtual std::string_view GetGameSpecificDebugOptions() const {
    return "BrannochDebugOptionsMain";
  }
  virtual void AppendGameLevelInfo(std::string& text) const;
  virtual void AppendCategoriesInfo(std::string& text) const;
};

#pragma once
// What the screens tell about the Word IQ of the level just completed, and how they write points.
// None of it is stored.

#include "app/KestrelSingleton.h"
#include "engine/ui/Sprites.h"
#include "features/wordiq/IQGains.h"

#include <optional>

class WordIQManagerUI : public KestrelSingleton<WordIQManagerUI> {
 public:
  using Words = std::vector<std::string>;

  // ---- told by WordIQManagerGameplay ----
  void PrepNewLevel() { gainsAreFresh_ = false; }
  void NewWordFound(const std::string& word, bool isExtra);
  // The gains are in the player's score already.
  void HandleLevelCompleted(float iqPointsTotal, IQGains iqPointsGainedLastLevel,
                            Words newWordsFoundLastLevel);

  // ---- the last completed level ----
  float IQPointsAtStartOfLevel() const { return atStart_; }
  const std::optional<IQGains>& IQPointsGainedLastLevel() const { return gained_; }
  const Words& NewWordsFoundLastLevel() const { return newWords_; }  // Nothing calls this yet.
  bool GainsAreFresh() const;  // it is the level that has just ended

  static std::string FormatPoints(float points);  // two decimals, never rounded up
  static SpriteRef MilestoneColorableSprite();    // none unless the theme has its own

 private:
  float atStart_ = 0;
  std::optional<IQGains> gained_;
  Words newWords_;
  bool gainsAreFresh_ = false;
};

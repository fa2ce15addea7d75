/*
 * Overrides the few answers in which the default game differs from the letter wheel classes. The
 * three classes share no state; each is created through the factories registered with the game.
 */
#pragma once
// The default word game, Lexomire. Every game without classes of its own behaves like it.

#include "words/behaviours/LetterWheelGameplayBehavior.h"
#include "words/behaviours/LetterWheelHackBehavior.h"
#include "words/behaviours/LetterWheelMetaGameBehavior.h"

class LXQMetaGameBehavior : public LetterWheelMetaGameBehavior {
 public:
  bool supportsLocalization() const override { return true; }
  int PickerHintUnlockLevel() const override;
  std::vector<std::string> GetSupportedLanguageNames() const override;
  std::string GetGoldenAppleNameForGame() const override;
  std::string LeaguesBenefitsDescription() const override;
};

class LXQGameplayBehavior : public LetterWheelGameplayBehavior {
 public:
  // With this true, the base class ends a running hint demonstration after a tap on the normal or
  // picker hint.
  bool DemoPopupEnabled() const override { return true; }
  bool UseNewLevelGen() const override;
};

class LXQHackBehavior : public LetterWheelHackBehavior {
 public:
  void Hack_RestartLevel() override;

 protected:
  void AppendWords(const GameLevel& level, std::string& text) const override;
};

#pragma once
// Pocketril, whose answers cross one another. It is played on the wheel of the default game, in
// English only, and keeps its levels apart from that game's.

#include "words/behaviours/LetterWheelGameplayBehavior.h"
#include "words/behaviours/LetterWheelHackBehavior.h"
#include "words/behaviours/LetterWheelMetaGameBehavior.h"

class PKQMetaGameBehavior : public LetterWheelMetaGameBehavior {
 public:
  std::string GetSceneNameFromSceneType(SceneType type) const override;
  std::string GetGoldenAppleNameForGame() const override;
  std::string GetSpecialCurrencyLocalizationKey() const override { return "acorns_meta"; }
  bool CanAccessLimitedTimeBundles() const override { return true; }
};

class PKQGameplayBehavior : public LetterWheelGameplayBehavior {
 public:
  bool AnswersCross() const override { return true; }
  int GetWordPanRadius(int letters) const override;
  float LineWordCellGap() const override { return 0.04f; }
  std::string GetCurrentLevelPlayerPrefKey() const override { return "PP_currPL_pkq"; }
  std::string GetExtraRequiredWordsPrefKey_NormalGameplay() const override {
    return "xtra_req_words_pkq";
  }
};

class PKQHackBehavior : public LetterWheelHackBehavior {
 public:
  void Hack_RestartLevel() override;
  std::string_view GetGameSpecificDebugOptions() const override { return "DebugOptions_Pocketril"; }

 protected:
  void AppendWords(const GameLevel& level, std::string& text) const override;
};

#pragma once
// What the puzzle screen and the store ask of the running game: which hints there are and what
// their buttons do, sizes of the letter wheel, where progress is stored. A game derives from it and
// overrides what differs; what is not virtual is the same in all of them.

#include "engine/data/Decimal.h"

#include <string>

class GameplayBehavior {
 public:
  virtual ~GameplayBehavior() = default;

  // ---- hints ----
  virtual void OnClick_UseHint();
  virtual void OnClick_UseMegaHint();
  virtual void OnClick_UsePickerHint();
  virtual bool SupportsHintTutorials() const { return false; }
  bool SupportsHintPopup() const { return true; }
  virtual bool SupportsPickerHint() const { return false; }
  virtual bool SupportsMegaHint() const { return false; }
  bool SupportsCheckHint() const { return false; }
  virtual bool IsPickerHintActivated() const { return false; }  // waits for a cell to be picked
  virtual bool DemoPopupEnabled() const { return false; }

  // ---- what else the puzzle has ----
  virtual bool SupportAdvancedPlayerPopup() const { return true; }
  bool SupportSkipTutorial() const { return true; }
  bool SupportExtraWords() const { return true; }
  bool ShowCoinCollectOnServerCoinAwardPopup() const { return true; }
  bool ShowAdsControlPopupAutomatically() const { return true; }

  // ---- levels ----
  // Such as a spin. What comes by itself when the player arrives, waits for its end.
  virtual bool IsMoveUnderWay() const { return false; }
  virtual bool UseNewLevelGen() const { return false; }
  // Popups of the game scene wait until its level is there.
  bool WaitForGenerationBeforeGamePopups() const { return false; }
  virtual std::string GetCurrentLevelPlayerPrefKey() const { return "PP_currPL"; }
  virtual std::string GetExtraRequiredWordsPrefKey_NormalGameplay() const {
    return "xtra_req_words";
  }
  virtual std::string GetExtraReqWordsInfo() const { return "Not Applicable to This Game."; }

  // ---- letter wheel and board ----
  virtual bool AnswersCross() const { return false; }  // a crossword, not a list
  virtual int GetWordPanRadius(int) const { return 250; }
  float GetPanElipseAdjustment() const { return 1; }  // the wheel's width to its height
  virtual float SetWordTileScale(int letters) const;
  float GetLetterTileContainerScale() const { return 811; }  // wheel height at scale 1
  virtual float LineWordCellGap() const { return 0.08f; }    // in cell widths

  // ---- store ----
  // "25% EXTRA" for 0.25.
  virtual std::string StoreBonusAmountText(const Decimal& bonus) const;
  // How much more a pack gives for its price than the smallest one: 1 for twice as much. 0 when
  // there is nothing to compare.
  virtual Decimal CalculateStoreBonusPercent(const Decimal& credits, float salePrice,
                                             int places) const;
  // The same of any goods, of which there is usually so much for a dollar.
  static Decimal BonusOver(const Decimal& amount, float salePrice, const Decimal& usualForADollar,
                           int places);

  // ---- tracking ----
  std::string GetDifficultyForTracking() const { return {}; }
  std::string GetProgressForTracking() const { return {}; }
  std::string GetProgressTypeForTracking() const { return {}; }
};

// That of the running game.
GameplayBehavior& Gameplay();

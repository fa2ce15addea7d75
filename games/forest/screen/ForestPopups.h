#pragma once
// The small windows of the forest game: what explains, what sends the player back to the words,
// and the chest that waits in a new forest.

#include "games/forest/model/GVQGameEcon.h"
#include "ui/windows/Popup.h"

namespace Groveline {

std::string LevelText(int level);                  // "LEVEL 12"
std::string TitleOf(const GVQForestData& forest);  // "3. Snowy Mountain"

class ForestPopup : public Popup {
 public:
  void CloseWindow() { Close(); }
};

class GVQForestInfoPopup : public ForestPopup {};
class GVQWordStreakInfoPopup : public ForestPopup {};

class GVQAcornInfoPopup : public ForestPopup {
 public:
  Ref<Label> unlockLevelText;
  void OnStart() override;
};

class BackToWordsPopup : public ForestPopup {
 public:
  Ref<Label> playButtonText;
  void OnPlayButtonClicked();
  void OnStart() override;
};

class GVQNotEnoughAcornsPopup : public BackToWordsPopup {};
class GVQNoMoreForestPopup : public BackToWordsPopup {};

class GVQForestRewardChestPopup : public ForestPopup {
 public:
  Ref<Label> labelQtyCoins, labelQtyAcorns;
  Ref<Button> buttonCollect;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;
  Ref<CurrencyCollectAnimationInstantiator> acornsAnimControl;
  Event<> OnCollectCallback;

  void OnCollectClicked();
  void OnStart() override;
};

}  // namespace Groveline

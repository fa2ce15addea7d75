#pragma once
// Opens a box: its letters fly one by one to their places in the collection. The player may buy
// another draw, or goes on, and only that saves them. It shows the box that the manager has next,
// so one that is cut short comes again as it was.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

class AlphabetBoxItem;
class AlphabetWordRegion;
class Cell;
class GridCoinCollectAnimationInstantiator;
class TweenCoinsText;
struct Word_Index;

class WGAlphabetCollectionBoxPopup : public Component {
 public:
  using Texts = std::vector<std::string>;

  SceneObject *alphabetBoxItemMoldkit = nullptr, *greenTileGlowObject = nullptr;
  Ref<SceneObject> boxItemsParent;  // a grid
  Ref<AlphabetWordRegion> wordRegion;
  Ref<TweenCoinsText> rewardAmount;
  Ref<Label> redrawCost;
  Ref<Button> continueButton, redrawButton, skipButton;
  Ref<SceneObject> ftuxTooltip;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;

  // For letters that do not come from the board; in the frame in which they are paid for.
  void SetupUIForKeyToRiches(const Texts& rewardedTiles);

  void onClick_SkipButton() { skip = true; }
  void onClick_RedrawButton();
  void onClick_ContinueButton();

  void OnStart() override;
  void OnEnabled() override;

 private:
  Routine SetupUI();
  void ShowRedrawCost();
  Routine ShowTooltipBeforeAnimating();
  Routine AnimateCollecting();
  Routine Land(AlphabetBoxItem* item, Word_Index place);
  Routine PayDuplicate(Cell* target);
  Wait Pause(double seconds) const;  // none once the player skips
  void ShowButtons(bool played);

  Texts CurrentCollectionBoxLetters;
  std::vector<Ref<AlphabetBoxItem>> alphabetBoxItems;
  Decimal currentCollectionRewardAmount;
  bool hasDrawn = false, skip = false;
  bool awaitsPlayer_ = false;
};

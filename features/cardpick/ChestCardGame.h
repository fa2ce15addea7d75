#pragma once
// A chest that shakes, opens and deals its multipliers face down, and turns them over after the
// player has picked one. The screen that holds it gives the values and pays; see README.md.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"
#include "features/cardpick/ChestType.h"

#include <vector>

class PickerGameButton;

class ChestCardGame : public Component {
 public:
  Ref<Button> pregameOpenButton;
  Ref<Image> closedChestImage, openChestImage;
  Ref<SceneObject> preminigameTapContinueObject;
  std::vector<Ref<SceneObject>> givesWay;  // what else fades out when the chest opens
  Ref<SceneObject> minigameBackdrop, minigameOpenText, multiplierChestGroup, chestRewardMultiParent;
  SceneObject* minigameButtonMoldkit = nullptr;
  SpriteRef WoodChestIcon, WoodChestOpen, SilverChestIcon, SilverChestOpen, GoldenChestIcon,
      GoldenChestOpen;

  Event<int, PickerGameButton&> picked;            // once for each deal
  std::vector<Ref<PickerGameButton>> gameButtons;  // as they were dealt

  void Show(ChestType chest);
  void setChestSprite(Image& image, bool closed) const;
  // Again for a new deal, which takes the old cards away.
  void StartMinigame(std::vector<int> values);
  // The picked card and the first that holds `value` change their faces, unseen.
  void Exchange(PickerGameButton& selected, int value);
  Routine animateReveal(Ref<PickerGameButton> selected);  // until the last one begins to turn

 private:
  Routine OpenChest();
  Routine Deal(std::vector<int> values);
  void LayCard(int value);
  void Pick(PickerGameButton& card);
  void AllowPicking(bool allowed);

  ChestType chest_ = ChestType::Wooden;
};

#pragma once
// The list of mini-games, with the player's rank in each. A game that is not on the device yet is
// downloaded first; meanwhile the others wait.

#include "engine/data/Json.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"

class PanelryNetworkedButton;

namespace KVQ::Minigames {

class MinigamePlayerData;
class MinigamesPopup;

class MinigameButton : public Component {
 public:
  Ref<Label> minigameName;
  Ref<PanelryNetworkedButton> minigameButton;
  Ref<Image> minigameIcon;
  Ref<SceneObject> noIcon, DLCButtonImage, spinningAnimation;
  Ref<Slider> rankSlider;
  Ref<Image> rankSliderFill;
  Ref<Label> rankText;

  void Setup(std::string_view gameName, int minigameIndex, int reqLevel, SpriteRef gameIcon,
             std::string_view displayGameName, MinigamesPopup* parentPopup);
  void ShowIcon(SpriteRef icon) const;
  void UpdateSliderToRank(const MinigamePlayerData& mgPlayerData) const;
  bool IsLoading() const;
  void SetIsLoading(bool value);
  void ToggleInteractable(bool value) const;

  void OnMyButtonClick();
  void OnNetworkedButtonResult(bool connected);
  void PlayGame(bool loaded);

 private:
  std::string pack() const;

  Ref<MinigamesPopup> myParentPopup;
  int index = -1;
  std::string myGameName;
  bool isLoaded = false, isLoading = false;
};

class MinigamesPopup : public Component {
 public:
  SceneObject* MinigameButtonMoldkit = nullptr;
  Ref<SceneObject> buttonsParent;
  Ref<SceneObject> englishNote;  // for players of other languages
  bool someMinigameLoading = false;
  Json knobsData;
  std::vector<Ref<MinigameButton>> myButtons;

  void Setup();
  void ToggleLoading(bool isLoading);
  int GetRequiredLevelFromKnobs(std::string_view name) const;  // Nothing calls this yet.

  void OnCreated() override { Setup(); }
};

}  // namespace KVQ::Minigames

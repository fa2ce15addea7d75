#pragma once
// What all mini-games have on their screen: the top bar, hearts and the way home.

#include "app/KestrelSingleton.h"
#include "engine/data/Decimal.h"

namespace KVQ::Minigames {

class MinigameRankSpriteDisplay;

float ShareOf(int part, int whole);  // 0 of nothing
// What a game shows fades out before a window, and is back at once.
void ShowField(SceneObject* field, bool shown);
void ShowCoins(const Ref<Label>& counter);  // those that he has; there may be no counter

// The top bar. The back key does what its pause button does. All that a game shows beside it gives
// way to a window that covers the screen.
class MinigamesCheckpointSlider : public KestrelSingleton<MinigamesCheckpointSlider> {
 public:
  Ref<Label> levelText, cpText, rankText;
  Ref<Slider> checkpointSlider;
  Ref<Image> sliderSprite;
  std::vector<Ref<MinigameRankSpriteDisplay>> icons;
  Ref<Button> PauseButton;
  Ref<Label> coinAmountText;
  Ref<Button> storeButton;

  void UpdateUI();
  void UpdateUI(int currLevel, int currCheckpoint, int levelsToNextCheckpoint,
                int currentLevelInRank, std::string_view rank);
  void OnCoinsChanged() { ShowCoins(coinAmountText); }

  void OnStart() override;

 private:
  void SlideTo(float share) const;
  void Pause() const;
  bool OnKey(const KeyPress& press);
  void HideUIForPopup(bool showingPopup);

  bool hidden_ = false;
};

class MinigameLivesDisplay : public Component {
 public:
  SceneObject* HeartMoldkit = nullptr;
  Ref<SceneObject> HeartsContainer;
  std::vector<Ref<Toggle>> HeartToggles;
  bool initialized = false;

  void Init(int maxHearts);
  void UpdateLivesDisplay(int currentHearts);  // without Init, the first call says how many
};

class MinigameHomeButton : public Component {
 public:
  void OnCreated() override;
};

}  // namespace KVQ::Minigames

#pragma once
// The screen of Whack: seven holes with five melons, the countdown, lives, hammer and pause.

#include "app/KestrelSingleton.h"
#include "engine/data/Geometry.h"
#include "minigames/whack/WhackLevel.h"

namespace KVQ::Minigames::Whack {

class WhackItem;

class WhackUIController : public KestrelSingleton<WhackUIController> {
 public:
  static constexpr int SLOTS = 7;
  static constexpr float kHammerSeconds = 0.5f;

  SceneObject* itemMoldkit = nullptr;
  std::vector<Ref<SceneObject>> slots;
  std::vector<Ref<WhackItem>> whackItems;  // one for each slot
  Ref<Label> timer;
  Ref<Slider> timerSlider;
  Ref<Image> sliderFill;
  std::vector<Ref<Toggle>> lives;
  Ref<SceneObject> hammer, ftuxText, pauseMenu;

  void Initialize(const WhackLevel& level);
  void DisplayResult(WhackItem* item, bool won);

  bool takesHits() const;

  void PauseLevel();
  void ResumeLevel();
  void Quit();  // "OnQuit" for its button; a component's own OnQuit is the end of the app

  // ---- for the debug panel ----
  void PauseHack();
  void StopTimerHack();
  void ResumeTimerHack() { ResumeLevel(); }

  void OnUpdate() override;

 private:
  void InitKestrelSingleton() override;
  void ClearUI();
  void CreateEmptySlots();
  void StartTimer();
  void ShowTime() const;
  void UIResetLife() const;
  void UILoseLife() const;
  void UIWon();
  void UILose(const WhackItem* item);
  void HammerHit(const WhackItem* item);
  void setAllWackItemsClickable(bool clickable) const;
  bool IsUntimed() const { return firstLevelThisSession || ftuxText->active(); }
  Routine displayResult(WhackItem* item, bool won);

  std::vector<int> emptyIndices;
  Color sliderFillColor;
  float remainingTime = 0;  // counted down by the frames, whatever the device's clock does
  bool paused = false;
  bool firstLevelThisSession = true;
};

}  // namespace KVQ::Minigames::Whack

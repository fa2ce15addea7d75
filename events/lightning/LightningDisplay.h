#pragma once
// What the level shows of either lightning event while its countdown runs: the countdown in place
// of an event's button, and the flyout that tells of the strike. The base of both controllers.

#include "engine/data/Names.h"
#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

class WGLightningProgressPopup;

enum class LightningEvents { LightningWords, LightningLevels };
ENUM_NAMES(LightningEvents, LightningWords, LightningLevels)

// Opens the list of events, like the button that it stands for.
class LightningCountdownButton : public Component {
 public:
  SpriteRef lightningWords, lightningLevels;
  Ref<Image> icon;
  Ref<Label> countdown;
  Ref<Button> eventButton;

  void Setup(LightningEvents event);
  void SetupCountdownText(std::string_view text, int size);  // 0: the size of the template
  void OnCreated() override;

 private:
  float defaultFontSize = 0;
};

class LightningDisplay {
 public:
  virtual ~LightningDisplay() = default;

  // Popups that wait or show, but for the flyout of the goals.
  static bool HasValidQueuedWindows();
  // By those, or by the store, another screen or an ad.
  static bool IsLevelCovered();

  virtual void PlayLightningSFX();
  bool showing() const { return showing_; }

 protected:
  explicit LightningDisplay(LightningEvents event) : thisEvent(event) {}

  void ShowCountdown();  // none in a level without event buttons
  void KeepCountdownFirst();
  void RemoveCountdown();
  void OpenStrikeFlyout();
  void CloseStrikeFlyout();

  const LightningEvents thisEvent;
  bool showing_ = false;
  bool isAppPaused = false;
  Ref<SceneObject> eventButton;  // the one that the countdown hides, or hid last
  Ref<LightningCountdownButton> countdownButton;
  Ref<WGLightningProgressPopup> lightningStrikeFlyout;
};

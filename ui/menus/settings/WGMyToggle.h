#pragma once
// The switches of the settings: sound, music, notifications. The Toggle on their object, or below
// it, is on while the feature is off. Each writes its setting at once.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

class WGMyToggle : public Component {
 public:
  SpriteRef off;  // the picture (the target of the Toggle) while the feature is off

  virtual void OnToggleChange(bool state);
  virtual void UpdateVisual(bool state);

  void OnStart() override;

 protected:
  virtual bool FeatureIsOn() const = 0;

  Ref<Toggle> toggle;
  bool initialized = false;  // from now on it is the player who changes it

 private:
  SpriteRef on;  // the picture of the template
};

class WGToggleMusicToggle : public WGMyToggle {
 public:
  void OnToggleChange(bool state) override;

 protected:
  bool FeatureIsOn() const override;
};

// Who switches off the sound switches off the music as well, if that stands beside it.
class WGToggleSoundToggle : public WGMyToggle {
 public:
  void OnToggleChange(bool state) override;

 protected:
  bool FeatureIsOn() const override;
};

class WGToggleNotificationsToggle : public WGMyToggle {
 public:
  void OnToggleChange(bool state) override;

 protected:
  bool FeatureIsOn() const override;
};

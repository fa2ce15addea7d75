#pragma once
// The two helps that cost gems: one reveals a letter, one takes useless keys away. Each is free for
// its first levels, and costs nothing when it finds nothing to do.

#include "engine/scene/Component.h"

class DynamicToolTip;

class SWQPowerupButton : public Component {
 public:
  Ref<Label> labelCost;
  Ref<SceneObject> currencyIcon;

  virtual int Cost() const = 0;
  virtual std::string_view TrackingSource() const = 0;
  bool Unlocked() const;
  void Initialize();  // at the start of a level
  void Allow();       // it is lit while it can help
  void OnButtonClick();
  void DismissTip();  // of the first use

  void OnCreated() override;

 protected:
  struct FirstUse {
    int level;
    std::string text;
    float delay = 0;  // seconds
  };
  static constexpr float kTipSeconds = 4;

  virtual bool CanHelp() const { return true; }
  virtual bool ExecutePowerup() = 0;
  virtual int unlockLevel() const = 0;
  virtual FirstUse firstUse() const = 0;

 private:
  void ShowCost();
  Routine Explain(FirstUse tip);

  Ref<DynamicToolTip> tip_;
};

class SWQPowerupHintButton : public SWQPowerupButton {
 public:
  SceneObject* moldkitEfxHint = nullptr;

  int Cost() const override;
  std::string_view TrackingSource() const override { return "Hint"; }

 private:
  bool ExecutePowerup() override;
  int unlockLevel() const override;
  FirstUse firstUse() const override;
};

class SWQPowerupRemoveButton : public SWQPowerupButton {
 public:
  int Cost() const override;
  std::string_view TrackingSource() const override { return "Remove Hint"; }

 private:
  bool CanHelp() const override;
  bool ExecutePowerup() override;
  int unlockLevel() const override;
  FirstUse firstUse() const override;
};

// They only mark their buttons.
class SWQHintButton : public Component {};
class SWQRemoveButton : public Component {};
class SWQSolveButton : public Component {};

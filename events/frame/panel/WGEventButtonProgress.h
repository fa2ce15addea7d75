#pragma once
// What an EventButtonPanel of the progress layout shows of an event: its text for the level.

#include "events/frame/panel/WGEventButtonV2.h"

class WGEventButtonProgress : public WGEventButtonV2 {
 public:
  void Refresh() override;
  void ShowIntroAnimation() override;
};

// Unseen until points are won in this level.
class WGEventButtonProgressAttackMadness : public WGEventButtonProgress {
 public:
  void Initialize(WGEventHandler& handler) override;
  void Refresh() override;
  void ShowIntroAnimation() override;

 protected:
  bool HasPoints() const;
};

// The same, but also seen while points are being won, and only then pressable.
class WGEventButtonProgressRaidMadness : public WGEventButtonProgressAttackMadness {
 public:
  void Refresh() override;
};

#pragma once
// The windows that tell of Attack Madness and Raid Madness: how many deeds are missing to the next
// reward, and what the whole ladder ends in. A game may give them a subclass in its own template.

#include "events/points/PointEventPopup.h"

class AttackMadnessEventHandler;
class RaidMadnessEventHandler;

class MadnessPopup : public PointEventPopup {
 public:
  virtual void Initialize() = 0;  // after the ladder is filled in: the big prize, the end
  virtual void OnMainButtonClicked() { Close(); }

 protected:
  // `pattern` takes the deeds that are missing, their ending, the amount and what it is of.
  static std::string Instruction(PointEventHandler& handler, std::string_view pattern,
                                 std::string_view plural);
};

class AttackMadnessPopup : public MadnessPopup {
 public:
  Ref<Label> attackTimesText, grandPrizeText;
  Ref<Button> attackNowButton;

  static AttackMadnessEventHandler* Handler();
  void Initialize() override;
  void OnCreated() override;

 protected:
  void Show(PointEventHandler& handler) override;
};

class RaidMadnessPopup : public MadnessPopup {
 public:
  Ref<Label> raidTimesText, finalPrizeText;
  Ref<Button> raidNowButton;

  static RaidMadnessEventHandler* Handler();
  void Initialize() override;
  void OnCreated() override;

 protected:
  void Show(PointEventHandler& handler) override;
};

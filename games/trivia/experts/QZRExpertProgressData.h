#pragma once
// What the player has made of one expert: its stars, the cards towards the next one, and when it
// last gave advice. QZRExpertsController owns and saves these.

#include "engine/data/DateTime.h"
#include "games/trivia/experts/QZRExpert.h"

class QZRExpertProgressData {
 public:
  std::string name;
  int cardsOwned = 0;
  DateTime lastHelpUsed;  // UTC
  Proficiencies proficiencies;
  bool unlocked = false;

  int level() const;  // all its stars
  int maxLevel() const;
  bool CanGrow() const { return !unlocked || level() < maxLevel(); }
  TimeSpan CooldownLeft() const;  // not above 0 when it can be asked
  bool IsCoolingDown() const { return CooldownLeft() > TimeSpan(); }

  void SetupNewExpert(const QZRExpert& me, bool autoUnlock);
  void UpgradeExpert();  // the caller has taken the price

  std::string Serialize() const;
  void Deserialize(std::string_view text);

 private:
  int Sum(int QZRCategoryProficiencies::*stars) const;
};

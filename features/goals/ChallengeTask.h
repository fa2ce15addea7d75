#pragma once
// One goal as the player stands in it. The code calls goals challenges; there is one task of each
// type.

#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Json.h"
#include "engine/data/Names.h"

// Stored by number.
enum class ChallengeType {
  ExtraWords,
  CollectSecondaryCurrency,
  UseAnyHint,
  DailyChallenge,
  FriendInvite,
  TwitterPost
};
ENUM_NAMES(ChallengeType, ExtraWords, CollectSecondaryCurrency, UseAnyHint, DailyChallenge,
           FriendInvite, TwitterPost)

struct ChallengeTask {
  int id = 0;  // the number of its type
  ChallengeType subject = ChallengeType::ExtraWords;
  Decimal progress;  // may run ahead of the target
  Decimal target = 1;
  DateTime lastCompletedAt;  // of a social goal: from when on it is open

  bool gainProgress(const Decimal& amount);  // whether it is complete now
  bool isComplete() const { return progress >= target; }
  float getPercent() const;  // 0 to 1
  // Uses up the progress for as many targets as it reaches. `increment` >= 0, `max` >= 1.
  void Complete(int increment, int max);
  void reset() { progress = 0; }

  Json serialize() const;
  bool deserialize(const Json& stored);  // false when that cannot be a task
};

/*
 * Keeps the arithmetic and the stored form of one goal: progress is added up, used up target by
 * target, and written as text.
 */
#include "features/goals/ChallengeTask.h"

#include "app/support/KVQDateTime.h"

#include <algorithm>

bool ChallengeTask::gainProgress(const Decimal& amount) {
  progress += amount;
  return isComplete();
}

float ChallengeTask::getPercent() const {
  return isComplete() ? 1 : std::max(static_cast<float>((progress / target).ToDouble()), 0.f);
}

// With target 10, progress 25, increment 2 and max 100, it goes to 12 with 15 left, then to 14
// with 3 left. Once the target stops growing, the remainder ends the loop in one step.
void ChallengeTask::Complete(int increment, int max) {
  while (isComplete()) {
    const Decimal next = std::min<Decimal>(target + increment, max);
    progress = next == target ? progress % target : progress - target;
    target = next;
  }
}

Json ChallengeTask::serialize() const {
  Json stored = Json().Set("id", id).Set("pr", ToText(progress)).Set("t", ToText(target));
  if (lastCompletedAt != DateTime()) stored.Set("lc", ToText(lastCompletedAt));
  return stored;
}

// Numbers may stand there in the device's way.
static bool Read(const Json& stored, Decimal& number) {
  return FromText(Replace(stored.Text(), ",", "."), number);
}

bool ChallengeTask::deserialize(const Json& stored) {
  if (!FromText(stored["id"].Text(), id)) return false;
  subject = static_cast<ChallengeType>(id);
  if (stored.Has("lc")) lastCompletedAt = KVQDateTime::Parse(stored["lc"].Text());
  return Read(stored["pr"], progress) && Read(stored["t"], target) && target > 0;
}

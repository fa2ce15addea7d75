#pragma once
// The forest game's word streak. It pays nothing by itself: it multiplies the level's acorns at the
// end. Where the knobs allow it, a broken streak can be bought back for coins.

#include "engine/scene/tweens/Tween.h"
#include "words/streak/WordStreak.h"

namespace Groveline {

class GVQWordStreak : public WordStreak {
 public:
  static constexpr std::string_view PREFS_LAST_STREAK = "prefs_gvq_last_streak";

  Ref<Label> labelStreakCounter, labelStreakSaverCounter, labelStreakSaverCoinCost;
  Ref<Button> buttonStreakSaver;
  Ref<SceneObject> upsellStreakBadge, gameplayStreakBadge;
  Ref<Particles> particles;
  bool streakSaverOffered = false, streakSaved = false;  // in this level

  static bool IsUnlocked();
  static bool IsTutorialUnlocked();

  bool IsBreakingStreak() const override { return !paidFor_ && WordStreak::IsBreakingStreak(); }
  void OnLevelLoaded(const std::shared_ptr<GameLevel>& level) override;
  void ResetStreak() override;
  void OnValidWordSubmitted(const std::string& word, bool extra) override;
  void OnInvalidWordSubmitted() override;
  void OnPlayerInput();  // the player plays on: the offer goes
  void OnStreakSaverButtonClicked();

 protected:
  int startOrder() const override { return -1; }  // before the board loads

 private:
  int Multiplier() const;
  int SaverCost() const;
  std::string LevelKey() const;
  std::string OlderLevelKey() const;  // read once more
  void SetStreak(int streak);
  void UpdateStreakCounterLabel();
  void ShowSaverCost();
  void ShowBadge();
  void DropBadge();
  void OfferSaver();
  void CancelStreakSaverAnimation();
  void AnimateStreakSaved();
  void OnAnimComplete();

  int brokenStreak = 0;  // the multiplier that was lost, with the ticket's share
  int brokenWords_ = 0;  // without it
  // The streak was bought back, and so outlives whatever comes between, up to the next wrong word.
  bool paidFor_ = false;
  Tween streakMoverTween;
  Vec2 upsellBadgeInitialPos, badgeScale_;
};

}  // namespace Groveline

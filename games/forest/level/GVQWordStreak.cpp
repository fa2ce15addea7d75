/*
 * Counts valid words in a row and offers a lost count for sale. A valid word raises currentStreak
 * through SetStreak, which also stores it. A wrong word first copies the loss to brokenStreak and
 * brokenWords_ and then resets. UpdateStreakCounterLabel compares the loss with the present
 * multiplier to decide whether the offer shows. A purchase puts brokenWords_ back, while any other
 * input hides the offer.
 */
#include "games/forest/level/GVQWordStreak.h"

#include "app/InPlaceOf.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Price.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/level/GVQManagerGameplay.h"
#include "games/forest/model/GVQGameEcon.h"
#include "games/forest/model/GVQPlayer.h"
#include "games/forest/screen/ForestPopups.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/flow/LevelCounters.h"
#include "words/levels/GameLevel.h"
#include "words/streak/GoldenApplesFeedbackWord.h"

#include <algorithm>

namespace Groveline {

// Praise that tells the multiplier, and sends nothing flying.
class GVQWordStreakFeedback : public GoldenApplesFeedbackWord {
 public:
  bool extraWordsAllowed() const override { return true; }
  void PlayParticles() override {}
  // Uses up one entry of waiting, so there must be one. An extra word is told apart by its
  // localized text, not by a flag.
  void UpdateText() override {
    const std::string word = waiting.front().text;
    waiting.pop_front();
    feedbackWord->SetText(word);
    plusApplesText->SetText(word == Localization::Localize("extra_word_upper", "EXTRA WORD")
                                ? Localization::Localize("gvq_streak_plus", "+1 STREAK")
                                : Format(Localization::Localize("gvq_streak_times", "x{0} STREAK"),
                                         WordStreak::CurrentStreak()));
  }
};

DESCRIBE(GVQWordStreak, Component) {
  REQUIRED(labelStreakCounter, labelStreakSaverCounter, labelStreakSaverCoinCost, buttonStreakSaver,
           upsellStreakBadge, gameplayStreakBadge, particles);
  // The notification that OnLevelLoaded observes arrives under this name and hides the offer, as a
  // hint does.
  Function("OnFadeInBegin", &GVQWordStreak::OnPlayerInput);
}

// It stands beside the acorn counter, so the scene needs no manager for it.
static const SceneManagers::Entry noOther(kForestGame, "WordStreak", {SceneType::Game}, 60,
                                          [](SceneObject&) {});
static const InPlaceOf<GoldenApplesFeedbackWord, GVQWordStreakFeedback> feedback(kForestGame);
static const Step facts(kForestGame, FlowHooks::Get().levelCompleteFacts, 100, [](Json& facts) {
  const auto* const streak = dynamic_cast<GVQWordStreak*>(WordStreak::Instance());
  // The fact is left out when there was no offer, so false means offered but not bought.
  if (streak && streak->streakSaverOffered) facts.Set("Streak Saver Used", streak->streakSaved);
});

static constexpr std::string_view kLeaves = "leaves";  // a tween of the badge

// By level: a daily one may wait while others are played.
static constexpr std::string_view kPaidStreaks = "gvq_paid_streaks";

// A value that is no object becomes an empty one, so callers can look up, set and remove keys
// without a check.
static Json PaidStreaks() {
  const Json streaks = Prefs::GetJson(kPaidStreaks);
  return streaks.IsObject() ? streaks : Json::EmptyObject();
}

bool GVQWordStreak::IsUnlocked() {
  return GVQPlayer::Instance()->currentForestID >= GVQGameEcon::Instance()->wordStreakUnlockLevel &&
         MetaGame().PlayerLevel() >= MetaGame().FTUXLevel();
}

bool GVQWordStreak::IsTutorialUnlocked() {
  return MetaGame().PlayerLevel() >= GVQGameEcon::Instance()->wordStreakTutorialLevel;
}

// As the level pays: a ticket counts beside the acorns themselves, also without a streak.
int GVQWordStreak::Multiplier() const {
  // With a ticket of 2, a streak of 4 gives 6 and a streak of 0 gives 1 + 2 = 3. Without a ticket
  // a streak of 0 gives 0, which drops the badge.
  const int ticket = GVQManagerGameplay::TotalAdditionalMultipliers();
  return ticket > 0 ? std::max(currentStreak, 1) + ticket : currentStreak;
}

// Priced by the lost multiplier, not by the words: a loss of 7 at a cost multiplier of 10 is 70
// coins.
int GVQWordStreak::SaverCost() const {
  return brokenStreak * GVQGameEcon::Instance()->ss_cost_multiplier;
}

// Changes during play go through here, so that the stored values follow currentStreak. The entry
// by level is written only for a streak that was bought back.
void GVQWordStreak::SetStreak(int streak) {
  currentStreak = streak;
  // A daily level is won with its last word. Another one may still wait for its pay.
  if (!WGDailyChallengeManager::PlayingChallenge()) Prefs::SetInt(PREFS_LAST_STREAK, streak);
  if (!paidFor_) return;
  // A reset to 0 ends the purchase, and the entry is removed below.
  paidFor_ = streak > 0;
  Json streaks = PaidStreaks();
  // OnLevelLoaded falls back to the older key. Left in place, it would bring the streak back after
  // the entry under LevelKey is gone.
  streaks.Remove(OlderLevelKey());
  if (paidFor_)
    streaks.Set(LevelKey(), streak);
  else
    streaks.Remove(LevelKey());
  Prefs::SetJson(kPaidStreaks, streaks);
}

// A later daily level may have the same letters.
static std::string DayPlayed() {
  if (!WGDailyChallengeManager::PlayingChallenge()) return "";
  return WGDailyChallengeManager::Instance()->CurrentLevel().challenge + " ";
}

std::string GVQWordStreak::LevelKey() const {
  return Concat(DayPlayed(), currentLevel->word);
}

// With its number, which others that are played in another language may raise.
std::string GVQWordStreak::OlderLevelKey() const {
  return Concat(DayPlayed(), currentLevel->playerLevel, " ", currentLevel->word);
}

// ---- the course of a level ----

void GVQWordStreak::OnLevelLoaded(const std::shared_ptr<GameLevel>& level) {
  WordStreak::OnLevelLoaded(level);
  GVQPlayer& player = *GVQPlayer::Instance();
  if (IsTutorialUnlocked() && !player.HasLearned(FtuxId::WordStreak) && IsUnlocked()) {
    // Marked before the popup opens, so the lesson comes once.
    player.SetLearned(FtuxId::WordStreak);
    MetaGame().ShowPanelryMonolith<GVQWordStreakInfoPopup>();
  }
  // Read before any tween has moved or scaled the badges, as the animations return to these
  // values.
  upsellBadgeInitialPos = upsellStreakBadge->position();
  badgeScale_ = gameplayStreakBadge->scale();
  buttonStreakSaver->clicked.AddOnce(this, &GVQWordStreak::OnStreakSaverButtonClicked);
  Prices::changed.AddOnce(this, &GVQWordStreak::ShowSaverCost);
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnFadeInBegin");
  WordRegion& board = *WordRegion::instance();
  board.addOnHintedUsedAction(this, [this](WordRegion::Word, int, bool, bool) { OnPlayerInput(); });

  // The game ended between the last word and the pay: the streak that was earned still counts.
  if (AllWordsFound()) currentStreak = std::max(Prefs::GetInt(PREFS_LAST_STREAK), 0);
  const Json streaks = PaidStreaks();
  // The current key wins over the older one, and 0 means that neither holds a streak. A paid
  // streak also replaces the one restored above.
  const int paid = streaks[LevelKey()].Int(streaks[OlderLevelKey()].Int());
  paidFor_ = paid > 0;
  if (paidFor_) currentStreak = paid;
  UpdateStreakCounterLabel();
}

void GVQWordStreak::ResetStreak() {
  SetStreak(0);
  UpdateStreakCounterLabel();
}

// Extra words count only where the game lets them. The count changes at once, but the label
// follows half a second later.
void GVQWordStreak::OnValidWordSubmitted(const std::string&, bool extra) {
  if (!IsUnlocked() || (extra && !MetaGame().ExtraWordGameplayUpdate())) return;
  // Playing on gives up the lost streak: with 0 here the next refresh hides the offer, and a late
  // click does nothing.
  brokenStreak = 0;
  SetStreak(currentStreak + 1);
  Tween::Delay(this, 0.5f, {this, &GVQWordStreak::UpdateStreakCounterLabel}).InRealTime();
  currentStreak >= MetaGame().WordStreakStartCount() ? PlayBorderEffects(false)
                                                     : StopBorderEffects();
  if (auto* const praise = GoldenApplesFeedbackWord::Instance()) praise->OnWordStreakUpdated(extra);
}

void GVQWordStreak::OnInvalidWordSubmitted() {
  if (!IsUnlocked()) return;
  if (GVQGameEcon::Instance()->ss_enabled) {
    // Must be copied before ResetStreak clears currentStreak. A second wrong word in a row
    // overwrites the loss with what is left, so the first one can no longer be bought.
    brokenStreak = Multiplier();
    brokenWords_ = currentStreak;
  }
  StopBorderEffects();
  ResetStreak();
}

void GVQWordStreak::UpdateStreakCounterLabel() {
  const GVQGameEcon& econ = *GVQGameEcon::Instance();
  Multiplier() > 0 ? ShowBadge() : DropBadge();
  labelStreakSaverCounter->SetText(Format("{0}X", brokenStreak));
  ShowSaverCost();

  const bool wasOffered = buttonStreakSaver->object()->active();
  // The loss must reach the minimum and exceed what still counts. With a ticket of 2, a lost
  // streak of 5 leaves 3 of 7 and can be offered; a wrong word at streak 0 leaves 3 of 3 and is
  // not.
  const bool offered =
      econ.ss_enabled && brokenStreak >= econ.ss_min_offer && Multiplier() < brokenStreak;
  buttonStreakSaver->SetInteractable(true);
  buttonStreakSaver->object()->SetActive(offered);
  upsellStreakBadge->SetActive(offered);
  // Compared with the state from before SetActive, so a refresh of a standing offer does not start
  // its entrance again.
  if (offered && !wasOffered) OfferSaver();
}

void GVQWordStreak::ShowSaverCost() {
  labelStreakSaverCoinCost->SetText(ToText(SaverCost()));
}

void GVQWordStreak::ShowBadge() {
  SceneObject* const badge = gameplayStreakBadge;
  const std::string counted = Format("{0}X", Multiplier());
  // A word may count while the badge is still shrinking. The drop is stopped and the full scale
  // restored, or the badge would stay small.
  if (Tween::IsTweening(badge, kLeaves)) {
    Tween::KillAll(badge, kLeaves);
    badge->SetScale(badgeScale_);
  }
  if (labelStreakCounter->text() != counted && !Tween::IsTweening(badge))
    Tween::PunchScale(badge, {0.25f, 0.25f}, 0.3f, 1);
  labelStreakCounter->SetText(counted);
  badge->SetActive(true);
}

// The player sees what a wrong word has cost.
void GVQWordStreak::DropBadge() {
  SceneObject* const badge = gameplayStreakBadge;
  // A badge that is hidden or already leaving needs no second drop.
  if (!badge->active() || Tween::IsTweening(badge, kLeaves)) return;
  // Ends a running punch, which would pull at the same scale.
  Tween::KillAll(badge);
  Tween::Scale(badge, 0, 0.35f)
      .SetEase(Ease::kInBack)
      .SetName(kLeaves)
      .OnComplete(this, [this, badge] {
        badge->SetActive(false);
        // Restored while hidden, so that ShowBadge finds the full size next time.
        badge->SetScale(badgeScale_);
      });
}

// ---- buying it back ----

void GVQWordStreak::OfferSaver() {
  // Stays set for the rest of the level and feeds the level's facts, even if the offer goes
  // unused.
  streakSaverOffered = true;
  // The lost multiplier starts from the badge the player was watching and moves to its own place.
  upsellStreakBadge->SetWorldPosition(gameplayStreakBadge->worldPosition());
  streakMoverTween =
      Tween::Move(upsellStreakBadge, upsellBadgeInitialPos, 0.55f).SetEase(Ease::kInOutQuad);
  Tween::Scale(buttonStreakSaver->object(), 1.4f, 0.55f).From(0.f).SetEase(Ease::kInOutBounce);
}

void GVQWordStreak::CancelStreakSaverAnimation() {
  streakMoverTween.Kill();
  upsellStreakBadge->SetPosition(upsellBadgeInitialPos);
}

void GVQWordStreak::OnPlayerInput() {
  // After a purchase the counter waits for OnAnimComplete, whose tween is stopped below. Without
  // this refresh, input during that animation would leave the restored streak off the badge.
  // Hiding comes last, because the refresh may set the offer active.
  if (buttonStreakSaver->object()->active()) UpdateStreakCounterLabel();
  CancelStreakSaverAnimation();
  buttonStreakSaver->object()->SetActive(false);
  upsellStreakBadge->SetActive(false);
}

void GVQWordStreak::OnStreakSaverButtonClicked() {
  // Zero when nothing is lost or the loss is already bought back, so a second click is not
  // charged.
  if (brokenStreak == 0) return;
  const Price price{
      .amount = SaverCost(), .source = "Streak Saver", .helpsIn = LevelCounters::Key()};
  // A refused charge changes nothing, and the offer stands.
  if (!WGStoreProxy::Charge(price, TrackerPurchasePoints::gvq_streak_saver_ooc)) return;
  // paidFor_ must be set before SetStreak, which otherwise returns before it stores the streak by
  // level.
  streakSaved = paidFor_ = true;
  // The words alone, since Multiplier adds the ticket again: 5 words with a ticket of 2 show 7,
  // while restoring 7 would show 9.
  SetStreak(brokenWords_);
  WGDailyChallengeManager::KeepPaidLevel(price.amount);
  brokenStreak = 0;
  buttonStreakSaver->SetInteractable(false);
  AnimateStreakSaved();
}

void GVQWordStreak::AnimateStreakSaved() {
  // The badge may still be on its way out from OfferSaver, and two moves must not compete for it.
  streakMoverTween.Kill();
  streakMoverTween = Tween::MoveWorld(upsellStreakBadge, gameplayStreakBadge->worldPosition(), 0.5f)
                         .SetDelay(0.1f)
                         .OnComplete(this, &GVQWordStreak::OnAnimComplete);
}

void GVQWordStreak::OnAnimComplete() {
  // Puts the offer's badge back in its place before the refresh hides it, ready for the next
  // offer.
  CancelStreakSaverAnimation();
  UpdateStreakCounterLabel();
  particles->Play();
  PlayBorderEffects(true);
}

}  // namespace Groveline

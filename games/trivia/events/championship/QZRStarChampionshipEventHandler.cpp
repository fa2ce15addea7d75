/*
 * Turns earned stars into tiers and pays gems for each tier reached. FollowData takes in the goals
 * and the server's word on the reward. OnAppleAwarded drives the rest: CountStars moves the total
 * over the goals and marks a tier as due, Owes states the debt, PayTier has it paid and
 * MarkEventRewarded clears the mark. Paid gems add up in gemsToShow_ until the reward popup takes
 * them, and onLevelCompleteRewardAnimFinished holds the pending call to that popup.
 */
#include "games/trivia/events/championship/QZRStarChampionshipEventHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/RunResult.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/completion/UnopenedChest.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/events/championship/QZRStarChampionshipEventPopup.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>
#include <climits>

DESCRIBE(QZRStarChampionshipEventHandler, QZRCycleEventHandler) {}
static const LiveEvent<QZRStarChampionshipEventHandler> starChampionshipKind(
    kTrivia, {.type = QZRStarChampionshipEventHandler::STAR_CHAMPIONSHIP_EVENT_ID,
              .trackingName = QZRStarChampionshipEventHandler::EVENT_TRACKING_ID,
              .name = LocalizedText("star_championship_upper", "STAR CHAMPIONSHIP"),
              .picture = "games/trivia/events/cup",
              .color = "#3d5fd0"});

// ---- what is kept ----

DESCRIBE(StarChampionshipEventProgress, QZREventProgression) {
  Field(StarChampionshipEventProgress::KEY_STARS, &StarChampionshipEventProgress::Stars)
      .Mark("least", "0");
  Field(StarChampionshipEventProgress::KEY_REWARDED, &StarChampionshipEventProgress::Rewarded);
  Field(StarChampionshipEventProgress::KEY_TIER_DUE, &StarChampionshipEventProgress::IsTierDue)
      .Mark("if any");
  Field(StarChampionshipEventProgress::KEY_EVENT_SHOWN,
        &StarChampionshipEventProgress::IsEventShown);
  Field(StarChampionshipEventProgress::KEY_EVENT_ID, &StarChampionshipEventProgress::eventID)
      .Mark("run");
}

// ---- its data ----

const std::vector<StarChampionshipTier>& QZRStarChampionshipEventHandler::EventEcon() {
  return QZREcon::Get().StarChampionshipEventEcon;
}

void QZRStarChampionshipEventHandler::FollowData() {
  ParseEcon(EventData::Economy(*myEvent));
  ParseServerProgress(EventData::Progress(*myEvent));
}

// A list that the bar cannot show, or whose goals do not rise, leaves the one before.
void QZRStarChampionshipEventHandler::ParseEcon(const EventData& economy) {
  // The tier of 0 stars takes place 0, so tierIndex equals the position in the list, and a player
  // below the first goal has a current tier too. The list is local, so a return midway changes
  // nothing.
  std::vector<StarChampionshipTier> tiers = {{0, 0, 0}};
  for (const EventData& item : economy.Items()) {
    const StarChampionshipTier tier{static_cast<int>(tiers.size()), item.Get("req", 0),
                                    item.Get("rew", 0)};
    // Equal goals are refused as well: 10, 30, 30 fails at the third item. GetProgressBarValue
    // divides by the distance between neighbours, which would be 0 there.
    if (tier.goal <= tiers.back().goal || tier.reward < 0) return;
    tiers.push_back(tier);
  }
  // The size includes the tier of 0 stars: 1 means an empty list, and four real tiers make 5, the
  // most allowed.
  if (tiers.size() == 1 || tiers.size() > 1 + kMostTiers) return;
  tiers.back().isTopTier = true;
  QZREcon::Get().StarChampionshipEventEcon = std::move(tiers);
}

void QZRStarChampionshipEventHandler::ParseServerProgress(const EventData& progress) {
  // The server can add the reward but not take it away, so a late answer does not undo what was
  // paid here.
  eventProgress.Rewarded |= progress.Get("rewarded", false);
}

// ---- tiers ----

StarChampionshipTier QZRStarChampionshipEventHandler::GetCurrentTier() const {
  const auto& tiers = EventEcon();
  // Searches from the top and stops one short of the front, so that without a match the end itself
  // is the tier of 0 stars. With goals of 0, 10 and 30 and 12 stars, 30 fails and 10 is returned.
  return *std::find_if(tiers.rbegin(), tiers.rend() - 1, [this](const StarChampionshipTier& tier) {
    return tier.goal <= eventProgress.Stars;
  });
}

StarChampionshipTier QZRStarChampionshipEventHandler::GetNextTier() const {
  const StarChampionshipTier current = GetCurrentTier();
  return current.isTopTier ? current : EventEcon()[current.tierIndex + 1];
}

float QZRStarChampionshipEventHandler::GetProgressBarValue(
    std::span<const float> definedDivisions) const {
  // At the top, next is the top tier itself and last the one below, so the share can pass 1 and is
  // cut at the end. With goals of 10 and 30, divisions of 0, 0.4 and 1 and 15 stars, the share is
  // 5 / 20 and the bar stands at 0.4 + 0.25 * 0.6 = 0.55. The divisions need an entry for the tier
  // of 0 stars too.
  const StarChampionshipTier next = GetNextTier(), last = EventEcon()[next.tierIndex - 1];
  const float from = definedDivisions[last.tierIndex], to = definedDivisions[next.tierIndex];
  const float share = static_cast<float>(eventProgress.Stars - last.goal) / (next.goal - last.goal);
  return std::min(1.f, from + share * (to - from));
}

bool QZRStarChampionshipEventHandler::EventCompleted() {
  return eventProgress.Rewarded || QZRCycleEventHandler::EventCompleted();
}

// It has to hear when the time has come to show its last prize.
bool QZRStarChampionshipEventHandler::IsChallengeCompleted() {
  return EventCompleted() && !onLevelCompleteRewardAnimFinished;
}

void QZRStarChampionshipEventHandler::OnAppleAwarded(int earnedAmount) {
  // An amount of 0 counts nothing but still reaches the next step, which pays a tier held back by
  // a chest once that has no stars left.
  if (earnedAmount > 0 && !EventCompleted()) CountStars(earnedAmount);
  if (UnopenedChest::Stars() == 0) PayTier();
}

// Only the last tier that a closed chest's stars reach waits for it: one at a time can be due.
void QZRStarChampionshipEventHandler::CountStars(int earnedAmount) {
  // The sum stops at INT_MAX: with 5 stars of room left, an award of 20 adds 5.
  const int stars = eventProgress.Stars + std::min(earnedAmount, INT_MAX - eventProgress.Stars);
  for (const StarChampionshipTier& tier : EventEcon()) {
    if (tier.goal <= eventProgress.Stars || tier.goal > stars) continue;
    // Owes finds its tier through Stars, so the tier before has to be paid before Stars moves on.
    // From 5 stars with 30 earned and goals of 10 and 30, the first pass makes tier 1 due, the
    // second pays it and makes tier 2 due, and that one stays due when the loop ends at 35.
    PayTier();
    eventProgress.Stars = tier.goal;
    eventProgress.IsTierDue = true;
  }
  eventProgress.Stars = stars;
  UpdateProgress();
  eventProgress.SaveToJSON();
}

WonPrize QZRStarChampionshipEventHandler::Owes() {
  const StarChampionshipTier tier = GetCurrentTier();
  const std::string name = Format("Star Championship Tier {0}", tier.tierIndex);
  WonPrize prize{.source = "QZR Star Championship",
                 .facts = Json().Set(name, tier.reward),
                 .once = OnceInRun(tier.tierIndex)};
  // The prize stays without gems unless a tier is due, so asking is harmless at other times.
  if (eventProgress.IsTierDue && !eventProgress.Rewarded) prize.Add("gems_won", tier.reward);
  return RunResult::StillDue(prize);  // another device may have had it
}

void QZRStarChampionshipEventHandler::MarkEventRewarded() {
  if (!std::exchange(eventProgress.IsTierDue, false)) return;
  // Stars must still name the paid tier here. At the top tier this sets Rewarded, after which
  // EventCompleted is true and no more stars are counted.
  eventProgress.Rewarded |= GetCurrentTier().isTopTier;
  eventProgress.SaveToJSON();
  if (eventProgress.Rewarded) ReportRewarded();
}

void QZRStarChampionshipEventHandler::PayTier() {
  // Read before the payment, since Owes has no gems once the mark is cleared. Tiers of 20 and 50
  // gems paid in one award are shown together as 70.
  gemsToShow_ += Owes().AmountOf("gems_won").ToInt();
  if (!PayWhatItOwes()) return;
  onLevelCompleteRewardAnimFinished = {
      this, &QZRStarChampionshipEventHandler::ShowStarChampionshipRewardPopup};
  // No end of a quiz follows a chest that the lobby has opened, nor one that he leaves.
  StartPopups::TellOnceFree(
      {this, &QZRStarChampionshipEventHandler::OnLevelCompleteRewardAnimFinished});
}

void QZRStarChampionshipEventHandler::OnLevelCompleteRewardAnimFinished() {
  // Taken out before it runs, so that the end of a quiz and StartPopups, which both lead here, do
  // not open the popup twice for one payment.
  std::exchange(onLevelCompleteRewardAnimFinished, {})();
}

// ---- what it shows ----

void QZRStarChampionshipEventHandler::FillBar(QZRStarChampionshipPopupUIParam& param) const {
  param.progress = GetProgressBarValue(param.definedProgressDivisions);
  // Counts from 0 as the icons of the bar do, so -1 means that no tier is reached yet.
  param.tier = GetCurrentTier().tierIndex - 1;
}

void QZRStarChampionshipEventHandler::ShowStarChampionshipProgressPopup() {
  QZRStarChampionshipProgressUIParam param;
  FillBar(param);
  param.descriptionTop = Localization::Localize(
      "star_championship_popup_ln1", "Earn #currency by completing levels to earn big rewards!");
  // Past the top goal the difference turns negative, as with 35 stars and a goal of 30, and is
  // shown as 0.
  const int missing = std::max(GetNextTier().goal - eventProgress.Stars, 0);
  param.descriptionBottom =
      Format(Localization::Localize("star_championship_popup_ln2",
                                    "{0} #currency needed to earn the next reward",
                                    "{0} #currency_s needed to earn the next reward", missing),
             AmountText(missing, "#,##0"));
  if (QZRStarChampionshipEventPopup* const popup =
          MetaGame().ShowNext<QZRStarChampionshipEventPopup>())
    popup->ShowProgressPopup(param);
}

void QZRStarChampionshipEventHandler::ShowStarChampionshipRewardPopup() {
  QZRStarChampionshipRewardUIParam param;
  FillBar(param);
  param.descriptionTop =
      Concat(Format(Localization::Localize("star_championship_reward",
                                           "Congratulations! You've earned {0} #currency!"),
                    AmountText(GetCurrentTier().goal, "#,##0")),
             "\n", Localization::Localize("collect_your_reward_exc", "Collect your reward!"));
  // Handing over the sum also resets it, which ends HasStake and keeps the next popup from showing
  // the same gems.
  param.reward = std::exchange(gemsToShow_, 0);
  if (QZRStarChampionshipEventPopup* const popup =
          MetaGame().ShowPanelryFlyOut<QZRStarChampionshipEventPopup>())
    popup->ShowRewardPopup(param);
}

std::optional<EventProgress> QZRStarChampionshipEventHandler::GetProgressBar() {
  return EventProgress::Of(eventProgress.Stars, GetNextTier().goal);
}

std::string QZRStarChampionshipEventHandler::GetMainMenuButtonText() {
  return Format("<size={0}>{1} {2}</size>", "30", GetEventDisplayName(), GetEventProgressText());
}

void QZRStarChampionshipEventHandler::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  QZRStarChampionshipProgressUIParam param;
  // The row uses only the bar's values, so the texts of the param stay unset.
  FillBar(param);
  if (auto* const row = loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentStarChampionship>())
    row->UpdateProgressBar(param);
}

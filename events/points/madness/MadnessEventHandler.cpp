/*
 * Tallies points per gameplay mode, stores the tallies with the event's progress, and decides when
 * the introduction and the reward window open. A deed raises the tally through
 * SetPointsCollectedInLevel, which saves at once, so a half-played level keeps its points. The
 * subclass supplies the record and the popup, while the conditions for opening it are kept here.
 */
#include "events/points/madness/MadnessEventHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/points/PointEventHooks.h"
#include "words/levels/PlayingLevel.h"

DESCRIBE(MadnessProgress, PointEventProgress) {}

// Tallies of an earlier load are cleared first, so a mode absent from the save cannot keep its old
// points. A negative number is read as 0: a saved -3 becomes 0.
bool MadnessProgress::Decode(const Json& saved, TemplateModel source) {
  pointsCollectedDuringGameLevel.clear();
  for (const auto& [mode, points] : saved["pointsCollectedDuringGameLevel"].Members())
    pointsCollectedDuringGameLevel[mode] = std::max(0, points.Int());
  return PointEventProgress::Decode(saved, source);
}

Json MadnessProgress::Encode(TemplateModel destination) const {
  Json tallies = Json::EmptyObject();
  for (const auto& [mode, points] : pointsCollectedDuringGameLevel) tallies.Set(mode, points);
  return PointEventProgress::Encode(destination).Set("pointsCollectedDuringGameLevel", tallies);
}

static std::string Mode() {
  return std::string(NameOf(PlayingLevel::CurrentGameplayMode()));
}

// Looks up with find, not [], so that merely asking about a mode adds no empty entry to the
// record. A mode without an entry counts as 0.
int MadnessEventHandler::PointsCollectedInLevel() {
  const auto& tallies = ProgressData().pointsCollectedDuringGameLevel;
  const auto tally = tallies.find(Mode());
  return tally == tallies.end() ? 0 : tally->second;
}

// Replaces the tally of the current mode, so a caller who wants to add must pass the sum.
void MadnessEventHandler::SetPointsCollectedInLevel(int points) {
  ProgressData().pointsCollectedDuringGameLevel[Mode()] = points;
  ProgressData().SaveToJSON();
}

// With `firstTime` the window opens by itself: only if unseen, not expired and on the event's day.
// Without it a valid event is enough, so a button press can open it again and again. Either way it
// then counts as seen, and the save happens only when that flag changes.
void MadnessEventHandler::ShowPopup(bool firstTime) {
  if (!IsEventValid() || (firstTime && (ProgressData().hasSeenPopup || IsEventExpired()))) return;
  if (firstTime && !IsItsDay()) return;
  OpenPopup();
  if (!std::exchange(ProgressData().hasSeenPopup, true)) ProgressData().SaveToJSON();
}

SceneObject* MadnessEventHandler::OfferReward(bool overWindows, Action onClose) {
  if (!HasReachedReward()) return nullptr;
  // The step is captured by value, so collecting takes the step that was offered even if
  // ProgressLevel has moved by then.
  const int step = ProgressLevel();
  return PointEventHooks::Get().showReward({.event = this,
                                            .reward = *GetCurrentReward(),
                                            .source = RewardSource(),
                                            .once = OnceInRun(step),
                                            .onCollect = {this, [this, step] { TakeStep(step); }},
                                            .onClose = onClose,
                                            .overWindows = overWindows});
}

void MadnessEventHandler::OnMenuLoaded() {
  if (MetaGame().getActiveSceneType() == SceneType::Special) ShowPopup(true);
}

std::string MadnessEventHandler::LobbyText(std::string_view callToAction, int points) {
  if (ProgressData().totalPointsCollected < 1)
    return Format(Localization::Localize("points_call_upper", "{0}!"), callToAction);
  return EventProgress::Of(points, PointsRequired()).text;
}

std::string MadnessEventHandler::GetGameButtonText() {
  if (HasCollectedAllRewards()) return Localization::Localize("complete_upper", "COMPLETE");
  return ToText(ProgressDisplayPoints());
}

#include "events/points/madness/MadnessEventHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "events/frame/list/EventListItemContent.h"
#include "words/levels/PlayingLevel.h"

void MadnessProgress::Read(const Json& saved) {
  PointEventProgress::Read(saved);
  pointsCollectedDuringGameLevel.clear();
  for (const auto& [mode, points] : saved["pointsCollectedDuringGameLevel"].Members())
    pointsCollectedDuringGameLevel[mode] = std::max(0, points.Int());
}

Json MadnessProgress::Write() const {
  Json tallies = Json::EmptyObject();
  for (const auto& [mode, points] : pointsCollectedDuringGameLevel) tallies.Set(mode, points);
  return PointEventProgress::Write().Set("pointsCollectedDuringGameLevel", tallies);
}

using Handler = MadnessEventHandler;

static std::string Mode() {
  return std::string(NameOf(PlayingLevel::CurrentGameplayMode()));
}

int Handler::PointsCollectedInLevel() {
  const auto& tallies = ProgressData().pointsCollectedDuringGameLevel;
  const auto tally = tallies.find(Mode());
  return tally == tallies.end() ? 0 : tally->second;
}

void Handler::SetPointsCollectedInLevel(int points) {
  ProgressData().pointsCollectedDuringGameLevel[Mode()] = points;
  ProgressData().SaveToJSON();
}

void Handler::ShowPopup(bool firstTime) {
  if (!IsEventValid() || (firstTime && (ProgressData().hasSeenPopup || IsEventExpired()))) return;
  OpenPopup();
  if (!std::exchange(ProgressData().hasSeenPopup, true)) ProgressData().SaveToJSON();
}

void Handler::OnMenuLoaded() {
  if (MetaGame().getActiveSceneType() == SceneType::Special) ShowPopup(true);
}

void Handler::OnMainMenuButtonPressed(bool) {
  if (!EventCompleted()) ShowPopup(false);
}

std::string Handler::LobbyText(std::string_view callToAction, int points) {
  if (ProgressData().totalPointsCollected < 1)
    return Format(Localization::Localize("points_call_upper", "{0}!"), callToAction);
  return EventProgress::Of(points, PointsRequired()).text;
}

std::string Handler::GetGameButtonText() {
  if (HasCollectedAllRewards()) return Localization::Localize("complete_upper", "COMPLETE");
  return ToText(ProgressDisplayPoints());
}

void Handler::FillRow(EventListItemContentReward* row) {
  const EventProgress bar = *GetProgressBar();
  if (row) row->SetupSlider(bar.text, bar.value, HasCollectedAllRewards(), GetCurrentReward());
}

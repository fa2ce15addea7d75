/*
 * Fits lightning levels to the forest game by comparing two counts: the wins already shown,
 * CacheOverallEventProgress, and the wins made, CompletedCount. While the first trails, button
 * texts keep the older number, the prize text is held back and new feed data takes a narrower
 * path. OnMenuLoaded sets the two equal. The remaining methods supply the level's clock and the
 * two ends of the progress step.
 */
#include "games/forest/events/skins/GVQLightningLevelsEventHandler.h"

#include "app/InPlaceOf.h"
#include "app/player/PlayerHooks.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "events/lightning/LightningLevelsUIController.h"
#include "events/lightning/WGEventButtonProgressLightningLevels.h"
#include "games/forest/ForestHooks.h"

DESCRIBE(GVQLightningLevelsEventHandler, LightningLevelsEventHandler) {}
static const InPlaceOf<LightningLevelsEventHandler, GVQLightningLevelsEventHandler>
    lightningLevelsSkin(Groveline::kForestGame);

// The feed may answer between the last win and its card, which has yet to count it.
void GVQLightningLevelsEventHandler::OnDataUpdated(const EventRecord& record) {
  // With an uncounted win, only the event data is refreshed and the base handler's update is
  // skipped; with equal counts the base does the whole update.
  if (CacheOverallEventProgress < eventProgress.CompletedCount)
    RefreshEventData(record->eventData);
  else
    LightningLevelsEventHandler::OnDataUpdated(record);
}

void GVQLightningLevelsEventHandler::OnMenuLoaded() {
  // Set before the base call, so that its work on the menu already finds no win waiting.
  CacheOverallEventProgress = eventProgress.CompletedCount;
  LightningLevelsEventHandler::OnMenuLoaded();
}

void GVQLightningLevelsEventHandler::OnBeforeLevelComplete(int) {
  if (PlayerHooks::Get().playingDailyChallenge() || !IsLightningValidAndSuccess()) return;
  const auto* const display = LightningLevelsUIController::Instance();
  if (auto* const countdown = display ? display->EventProgressUI() : nullptr)
    countdown->DoCompleteAnimation();
}

std::string GVQLightningLevelsEventHandler::GetMainMenuButtonText() {
  // With 4 wins shown and 5 made, this test fails even if the prize is ready, and the text stays
  // at the count of 4.
  if (CacheOverallEventProgress == eventProgress.CompletedCount && IsRewardReadyToCollect())
    return Localization::Localize("reward_upper", "REWARD");
  return GetEventProgressValue() > 0 ? GetLightningEventProgress(false) : GetEventDisplayName();
}

std::string GVQLightningLevelsEventHandler::GetGameButtonText() {
  // With less than a second on the countdown the clock reads zero whatever the elapsed time says,
  // and a negative time is raised to zero. 65 seconds read 1:05.
  const TimeSpan left = levelProgress.CountdownInSeconds >= 1
                            ? std::max(GetLightningElapsed(), TimeSpan())
                            : TimeSpan();
  return Format("{0}:{1}", left.minutes(), TwoDigits(left.seconds()));
}

std::string GVQLightningLevelsEventHandler::GetEventDisplayName() {
  return Localization::Localize("lightning_upper", "LIGHTNING");
}

std::string GVQLightningLevelsEventHandler::GetLightningEventProgress(bool spaced) {
  return CountText(CacheOverallEventProgress, Econ.RequiredLevels, spaced);
}

std::string GVQLightningLevelsEventHandler::GetNextLightningEventProgress(bool spaced) {
  return CountText(eventProgress.CompletedCount + 1, Econ.RequiredLevels, spaced);
}

float GVQLightningLevelsEventHandler::GetNextEventProgressValue() {
  // The cast comes before the division and keeps the fraction: 2 wins of 5 give 3 / 5 = 0.6.
  return static_cast<float>(eventProgress.CompletedCount + 1) / Econ.RequiredLevels;
}

std::optional<EventProgressStep> GVQLightningLevelsEventHandler::GetProgressStep() {
  // The first text uses the shown count, the second the made count plus one. With both at 2 of 5,
  // the texts go from 2 to 3.
  return EventProgressStep{{GetEventProgressValue(), GetLightningEventProgress(true)},
                           {GetNextEventProgressValue(), GetNextLightningEventProgress(true)}};
}

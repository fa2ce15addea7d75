#include "events/forestfrenzy/ZirovoVuvovoEventHandler.h"

#include "app/NotificationCenter.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "events/forestfrenzy/ZirovoVuvovoEventProgress.h"
#include "events/forestfrenzy/ZirovoVuvovoManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "net/ServerHandler.h"

#include <climits>

using This = ZirovoVuvovoEventHandler;
using Econ = ZirovoVuvovoEcon;
static constexpr std::string_view kLastProgressKey = "ffrzy_lst_prog_ts";

static const LiveEvent<This> frenzy(kFrenzyGames, {.type = This::EVENT_ID,
                                                   .trackingName = "Forest Frenzy",
                                                   .picture = "events/forestfrenzy/island",
                                                   .color = "#35b5d6",
                                                   .textInLevel = false});
static const auto row = Describe<EventListItemContentZirovoVuvovo, EventListItemContentProgressbar>(
    "EventListItemContentZirovoVuvovo");

static ZirovoVuvovoManager& Forest() {
  return *ZirovoVuvovoManager::Instance();
}

static bool InOwnLevel() {
  return !PlayerHooks::Get().playingDailyChallenge() && !BehaviorHooks::Get().playingCategoryPack();
}

// ---- a run ----

void This::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  Instance = this;
  ZirovoVuvovoEventProgress::Init(*record);
  ParseEventData(*record);
}

void This::OnDataUpdated(const EventRecord& record) {
  ParseEventData(*record);
  NotificationCenter::DefaultCenter()->PostNotification(this, kDataUpdated);
}

void This::ParseEventData(const GameEventV2& event) {
  const EventData economy = EventData::Economy(event);
  economy.Read("loc_rew", Econ::ForestCompleteReward, 0, INT_MAX);
  economy.Read("lvls_to_play", Econ::LevelsToPlay);
  economy.Read("cd", Econ::LevelsToPlayCooldownSeconds);
}

bool This::EventCompleted() {
  return ZirovoVuvovoEventProgress::HasRewarded();
}

void This::UpdateProgress() {
  Prefs::SetInt(kLastProgressKey, static_cast<int>(ServerHandler::UnixServerTime()));
  WGEventHandler::UpdateProgress();
}

int This::LastProgressTimestamp() {
  return Prefs::GetInt(kLastProgressKey);
}

// ---- buttons and list ----

std::string This::GetEventDisplayName() {
  return Localization::Localize("forest_frenzy_upper", "FOREST FRENZY");
}

std::string This::GetMainMenuButtonText() {
  return Format("{0}\n{1} / {2}", GetEventDisplayName(), Forest().CurrentForestGrowth(),
                Forest().CurrentMaxGrowth());
}

std::optional<EventProgress> This::GetProgressBar() {
  return EventProgress::Of(Forest().CurrentForestGrowth(), Forest().CurrentMaxGrowth());
}

void This::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  const EventProgress bar = *GetProgressBar();
  if (auto* const content = loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentZirovoVuvovo>())
    content->SetupSlider(bar.text, bar.value);
}

bool This::ShouldShowInDailyChallenge(bool dailyChallengeState) {
  return !dailyChallengeState && InOwnLevel();
}

void This::OnMainMenuButtonPressed(bool) {
  Forest().ShowForestScene();
}

// ---- levels ----

bool This::LevelCounts() {
  return InOwnLevel() && !EventCompleted();
}

void This::OnAppleAwarded(int appleAwarded) {
  if (!LevelCounts() || appleAwarded < 1) return;
  Forest().AddCurrency(appleAwarded);
  track_ShovelsEarnedThisLevel += appleAwarded;
  UpdateProgress();
}

void This::OnLevelComplete(int) {
  if (LevelCounts()) Forest().TryShowForestBeforeLevelComplete();
}

void This::AppendLevelCompleteData(Json& data) {
  if (LevelCounts()) data.Set("Shovels Earned", std::exchange(track_ShovelsEarnedThisLevel, 0));
}

#include "events/lightning/LightningLevelsProgress.h"

#include "events/frame/kit/EventData.h"

void LightingEventProgress::Read(const Json& saved) {
  const EventData data(saved);
  data.Read("is_ftux", IsFTUX);
  data.Read("completed_levels", CompletedCount, 0, 1'000'000);
  data.Read("rewarded", Rewarded);
  data.Read("last_prg_timestamp", LastProgressTimeStamp);
  data.Read("timestamp", Timestamp);
}

Json LightingEventProgress::Write() const {
  return Json()
      .Set("is_ftux", IsFTUX)
      .Set("completed_levels", CompletedCount)
      .Set("rewarded", Rewarded)
      .Set("last_prg_timestamp", LastProgressTimeStamp)
      .Set("timestamp", Timestamp);
}

void LightningLevelsEventPrgress::Read(const Json& saved) {
  LightingEventProgress::Read(saved);
  const EventData data(saved);
  data.Read("current_interval", CurrentInterval, -1, 1'000'000);
  data.Read("defined_interval", DefinedInterval);
}

Json LightningLevelsEventPrgress::Write() const {
  return LightingEventProgress::Write()
      .Set("current_interval", CurrentInterval)
      .Set("defined_interval", DefinedInterval);
}

void LightningLevelProgress::LoadFromJSON() {
  const EventData data(ReadKey(pref_lvl_prg()));
  data.Read("game_mode", GameplayMode);
  data.Read("category_pack_id", CategoryPackId);
  data.Read("category_level", CategoryLevel);
  data.Read("countdown_sec", CountdownInSeconds);
  data.Read("lightning_striken", IsLightningStriken);
  data.Read("lightning_tooltip", IsLevelTooltipShown);
}

void LightningLevelProgress::SaveToJSON() {
  WriteKey(pref_lvl_prg(), Json()
                               .Set("game_mode", NameOf(GameplayMode))
                               .Set("category_pack_id", CategoryPackId)
                               .Set("category_level", CategoryLevel)
                               .Set("countdown_sec", CountdownInSeconds)
                               .Set("lightning_striken", IsLightningStriken)
                               .Set("lightning_tooltip", IsLevelTooltipShown));
}

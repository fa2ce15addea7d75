/*
 * Names the fields of the two saved records, the run's progress and the struck level, each as a
 * shared base and the lightning levels' own type.
 */
#include "events/lightning/LightningLevelsProgress.h"

DESCRIBE(LightingEventProgress) {
  Field("is_ftux", &LightingEventProgress::IsFTUX);
  Field("completed_levels", &LightingEventProgress::CompletedCount)
      .Mark("least", "0")
      .Mark("most", "1000000");
  Field("rewarded", &LightingEventProgress::Rewarded);
  Field("last_prg_timestamp", &LightingEventProgress::LastProgressTimeStamp);
  Field("timestamp", &LightingEventProgress::Timestamp).Mark("run", "timestamp");
}

DESCRIBE(LightningLevelsEventPrgress, LightingEventProgress) {
  // The lower bound is -1 because IsReady takes that value for a run without a strike so far.
  Field("current_interval", &LightningLevelsEventPrgress::CurrentInterval)
      .Mark("least", "-1")
      .Mark("most", "1000000");
  Field("defined_interval", &LightningLevelsEventPrgress::DefinedInterval);
}

// LightningEndingTime is left out, so after loading, a countdown can go on only from
// countdown_sec, through ResumeTimer.
DESCRIBE(LightningLevelProgress) {
  Field("game_mode", &LightningLevelProgress::GameplayMode);
  Field("category_pack_id", &LightningLevelProgress::CategoryPackId);
  Field("category_level", &LightningLevelProgress::CategoryLevel);
  Field("countdown_sec", &LightningLevelProgress::CountdownInSeconds);
  Field("lightning_striken", &LightningLevelProgress::IsLightningStriken);
  Field("lightning_tooltip", &LightningLevelProgress::IsLevelTooltipShown);
}

DESCRIBE(LightningLevelsLevelProgress, LightningLevelProgress) {}

// When the daily bonus was last collected. The buttons shift the page's own copy of that time, and
// "Set Value" hands it to the game.

#include "debug/panel/DebugPage.h"
#include "engine/data/Clock.h"
#include "features/dailybonus/WGDailyBonusManager.h"

namespace {

class DebugOptions_DailyBonus : public BrannochDebugOptionsParent<DebugOptions_DailyBonus> {
  DateTime daily_bonus_last_collect_time;

  // Reads the game's time on first use, with Earliest as the mark for "not read yet". After that
  // the copy is kept, so later changes in the game don't show here. Use this instead of the field,
  // or a shift could start from Earliest.
  DateTime& Copy() {
    if (daily_bonus_last_collect_time == DateTime::Earliest())
      daily_bonus_last_collect_time = WGDailyBonusManager::GetLastCollectTime();
    return daily_bonus_last_collect_time;
  }
  auto AddSeconds(int amount) {
    return [this, amount] { Copy() += TimeSpan::FromSeconds(amount); };
  }
  // A day is a fixed 86400 seconds, so -1 becomes -86400. The product is an int, which holds up to
  // 24855 days.
  auto AddDays(int amount) { return AddSeconds(amount * 86400); }

  void List(DebugRows& rows) override {
    rows.Back("Resets");

    rows.In("Daily Bonus");
    // Only the display is converted to local time; the copy stays as the game gave it.
    rows.Shows("LastCollect_LocalTime", "LastCollect_LocalTime", -10,
               [this] { return Clock::ToLocal(Copy()).Format("MM/dd/yyyy HH:mm:ss"); });
    // Pressed before any shift, this hands back the very time that was read.
    rows.Button("ForceUpdateLastCollectTime", "Set Value", -11,
                [this](WGDailyBonusManager& bonus) { bonus.ForceUpdateLastCollectTime(Copy()); });

    rows.In("Date Day");
    rows.Button("Add1Day", "+1 day", 0, AddDays(1));
    rows.Button("Sub1Day", "-1 day", 0, AddDays(-1));

    rows.In("Date Hour");
    rows.Button("Add1h", "+1 hour", 0, AddSeconds(3600));
    rows.Button("SubSeconds1h", "-1 hour", 0, AddSeconds(-3600));

    rows.In("Date Min");
    rows.Button("AddSeconds10m", "+10 min", 0, AddSeconds(600));
    rows.Button("SubSeconds10m", "-10 min", 0, AddSeconds(-600));
  }
};

const DebugPage::Entry<DebugOptions_DailyBonus> page(kAllGames);

}  // namespace

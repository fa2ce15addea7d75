// The clock that all game rules go by, and the speed of the game.

#include "app/support/DateTimeCheat.h"
#include "debug/panel/DebugPage.h"
#include "engine/scene/World.h"

namespace {

// Returns an action that carries its own copy of the amount. Nothing moves until the button is
// tapped, and the amount outlives the call to List.
auto AddDays(int amount) {
  return [amount] { DateTimeCheat::AddDays(amount); };
}
auto AddSeconds(int amount) {
  return [amount] { DateTimeCheat::AddSeconds(amount); };
}
// A factor on the speed of the game, where 1 is normal and 0.25 a quarter of it. It goes to Time
// and not to DateTimeCheat.
auto TimeScale(float scale) {
  return [scale] { Time::SetScale(scale); };
}

// Holds no state of its own. The date rows work on the one simulated clock of DateTimeCheat, so
// steps add up: +21 and then -14 leave it seven days further on.
class DebugOptions_DateTime : public BrannochDebugOptionsParent<DebugOptions_DateTime> {
  void List(DebugRows& rows) override {
    rows.Back("Date / Time");

    rows.In("Date Day");
    // Shows the simulated time down to the second, so that the smallest step below, 15 seconds,
    // can be seen.
    rows.Shows("SimulatedDate", "Simulated", -1,
               [] { return DateTimeCheat::GetSimulatedDateTime().Format("MM/dd/yyyy HH:mm:ss"); });
    rows.Button("Add21", "+21", 0, AddDays(21));
    rows.Button("Add14", "+14", 0, AddDays(14));
    rows.Button("Add1", "+1", 0, AddDays(1));
    rows.Button("Sub21", "-21", 0, AddDays(-21));
    rows.Button("Sub14", "-14", 0, AddDays(-14));
    rows.Button("Sub1", "-1", 0, AddDays(-1));
    rows.Button("ResetDate", "Reset Date", 99, [] { DateTimeCheat::ResetDate(); });

    rows.In("Date Hour");
    // Steps shorter than a day are all given in seconds: 3600 for the hour here, 600 for ten
    // minutes further down.
    rows.Button("AddSeconds1h", "+1 hour", 0, AddSeconds(3600));
    rows.Button("SubSeconds1h", "-1 hour", 0, AddSeconds(-3600));

    rows.In("Date Min");
    rows.Button("AddSeconds10m", "+10 min", 0, AddSeconds(600));
    rows.Button("SubSeconds10m", "-10 min", 0, AddSeconds(-600));

    rows.In("Date Sec");
    rows.Button("AddSeconds15", "+15 sec", 0, AddSeconds(15));
    rows.Button("SubSeconds15", "-15 sec", 0, AddSeconds(-15));

    rows.In("TimeScale");
    rows.Shows("CurrentTimeScale", "Current", 0, Time::scale);
    rows.Button("TimeScale025", ".25", 0, TimeScale(0.25f));
    rows.Button("TimeScale05", ".5", 0, TimeScale(0.5f));
    rows.Button("TimeScale075", ".75", 0, TimeScale(0.75f));
    // Brings back normal speed after any of the other factors, as each button sets the scale
    // outright and does not multiply the present one.
    rows.Button("TimeScale1", "1", 0, TimeScale(1));
    rows.Button("TimeScale15", "1.5", 0, TimeScale(1.5f));
    rows.Button("TimeScale2", "2", 0, TimeScale(2));
  }
};

const DebugPage::Entry<DebugOptions_DateTime> dateTimePage(kAllGames);

}  // namespace

// The driver's `notifications` and `notification`.

#include "device/notifications/LocalNotificationsPlugin.h"
#include "engine/data/Clock.h"
#include "engine/play/Driver.h"
#include "platform/NotificationTray.h"

// An entry gives its kind by id, so the name is found by way of the type; a type without a row in
// the table gives an empty name.
static std::string_view NameOfType(const Json& entry) {
  const auto type = LocalNotificationsPlugin::ConvertIdToNotification(entry["id"].Text());
  return NotificationKind::Of(type).name;
}

static DriverAnswer List(Driver&, const std::string&) {
  DriverAnswer answer;
  for (const Json& entry : NotificationTray::Schedule()) {
    DateTime at;
    FromText(entry["at"].Text(), at);
    Json line = Json().Set("type", NameOfType(entry));
    line.Set("local", Clock::ToLocal(at).Format("yyyy-MM-dd HH:mm:ss"));
    line.Set("seconds", at.unixSeconds() - Clock::deviceNow().unixSeconds());  // below 0: it shows
    // The entry's own members follow the three worked out above, under their own names.
    for (const auto& [name, value] : entry.Members()) line.Set(name, value);
    answer.Add(line);
  }
  return answer;
}

static DriverAnswer Tap(Driver& driver, const std::string& type) {
  if (type.empty()) return DriverAnswer::Error("which one? notifications lists them");
  for (const Json& entry : NotificationTray::Schedule()) {
    // The reminder in the plugin's example can be asked for as PB_REMINDER or as piggy_bank, the
    // tag in its data; the first match in the schedule is the one tapped.
    if (type != NameOfType(entry) && type != entry["id"].Text() &&
        type != entry["data"]["notification_type"].Text())
      continue;
    driver.Leave();  // nobody taps one from inside the game
    // The tap has to be in the tray before the game comes back, for TappedNotification looks for
    // it when the pause ends.
    NotificationTray::Tap(entry);
    driver.ComeBack();
    driver.host().Frame();
    return DriverAnswer::Ok();
  }
  return DriverAnswer::Error("there is no notification " + type);
}

static const DriverCommand commands[] = {
    {"notifications", "", "what the device has been asked to show, the earliest first", List,
     DriverCommand::kFromAfar},
    {"notification", "TYPE", "the player taps the first of that type or notification_type", Tap,
     DriverCommand::kFromAfar},
};

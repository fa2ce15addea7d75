/*
 * The world's time is kept as a distance from the machine's clock, so it runs on by itself and
 * only a jump needs a new setting. PassedTo and SetTo return a changed copy; ToText and FromText
 * carry a setting as two numbers with a blank between them.
 */
#include "engine/data/ClockSetting.h"

#include "engine/data/MachineTime.h"
#include "engine/data/Text.h"

#include <algorithm>

// Ten thousand years: more than any two dates lie apart.
static constexpr int64_t kFarthest = 10'000LL * 366 * 86'400'000;

// Not from Clock, which is what a setting moves.
static int64_t MachineMilliseconds() {
  return MachineTime::now().unixMilliseconds();
}

DateTime ClockSetting::now() const {
  return DateTime::FromUnixMilliseconds(MachineMilliseconds() + ahead);
}

ClockSetting ClockSetting::PassedTo(DateTime time) const {
  return {setAt, std::max(ahead, time.unixMilliseconds() - MachineMilliseconds())};
}

ClockSetting ClockSetting::SetTo(DateTime time) const {
  const int64_t machine = MachineMilliseconds();
  // At least one more than before, even within the same millisecond or after the machine's clock
  // went back, so the new setting compares greater than the one it replaces.
  return {std::max(machine, setAt + 1), time.unixMilliseconds() - machine};
}

std::string ToText(const ClockSetting& setting) {
  return Concat(setting.setAt, " ", setting.ahead);
}

bool FromText(std::string_view text, ClockSetting& setting) {
  const std::vector<std::string> numbers = Split(text, " ");
  constexpr int64_t kDay = 86'400'000;
  ClockSetting read;
  // Read into a copy, so a refused text leaves the caller's setting as it was.
  if (numbers.size() != 2 || !WholeFromText(numbers[0], 0, kFarthest, read.setAt) ||
      !WholeFromText(numbers[1], -kFarthest, kFarthest, read.ahead) ||
      read.setAt > MachineMilliseconds() + kDay)
    return false;
  setting = read;
  return true;
}

/*
 * Shortens a number to a few significant digits and a suffix for its power of a thousand, and
 * turns colours into hex and back. Abbreviate and GetMetricColor both choose their entry of
 * kGroups through GroupOf, so suffix and colour agree.
 */
#include "common/MetricSystem.h"

#include "common/AmountText.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/scene/Value.h"

#include <algorithm>
#include <iterator>

namespace {

// By thousands, millions and so on. What is larger still keeps the last one.
struct Group {
  std::string_view suffix, color;
};
constexpr Group kGroups[] = {{"", "000000"},  {"K", "aca4f4"}, {"M", "7bdaff"},
                             {"B", "b6ffac"}, {"T", "ebff43"}, {"q", "ff9854"},
                             {"Q", "fe615e"}, {"s", "ff9cc7"}, {"S", "c6c6c6"}};

// Before the point; none in 0.5.
int WholeDigits(const Decimal& number) {
  // Abs keeps a minus sign from being counted as a digit.
  const Decimal whole = number.Abs().Truncate();
  return whole == 0 ? 0 : static_cast<int>(ToText(whole).size());
}

int TrailingZeros(const Decimal& number) {
  if (!number.IsWhole()) return 0;
  const std::string digits = ToText(number.Truncate());
  // For 1500 the last other digit is at index 1, so 4 - 1 - 1 = 2.
  return static_cast<int>(digits.size() - 1 - digits.find_last_not_of('0'));
}

int GroupOf(const Decimal& number) {
  // 4 to 6 digits give group 1, 7 to 9 give group 2. For 0 digits, -1 / 3 is cut to 0.
  return std::clamp((WholeDigits(number) - 1) / 3, 0, static_cast<int>(std::size(kGroups)) - 1);
}

std::string WithoutTrailingZeros(std::string number) {
  // Without a point the zeros belong to the value: "100" must not become "1".
  if (number.find('.') == number.npos) return number;
  number.resize(number.find_last_not_of('0') + 1);
  if (number.back() == '.') number.pop_back();
  return number;
}

std::string Suffix(const Group& group, bool useColor, bool useRichText) {
  if (group.suffix.empty()) return "";
  if (!useColor) return Concat(" ", group.suffix);
  return Format(useRichText ? "<color=#{0}> {1}</color>" : "[{0}] {1}[-]", group.color,
                group.suffix);
}

}  // namespace

std::string MetricSystem::Abbreviate(const Decimal& number, int maxSigFigs, bool round,
                                     bool useColor, const Decimal& maxValueWithoutAbbr,
                                     bool useRichText, bool withSpaces) {
  if (number < maxValueWithoutAbbr) return ToText(number.Round(0, Rounding::HalfAwayFromZero));

  const int digits = WholeDigits(number), group = GroupOf(number);
  const int wantedDigits = std::min(maxSigFigs, digits - TrailingZeros(number));
  // 1234567 has 7 digits and group 2, so one digit stands before the point; with 3 wanted, 2
  // places remain: "1.23M". For 1500 only 2 digits are wanted, which leaves 1 place: "1.5K".
  // Digits before the point are never cut, hence the max.
  const int places = std::max(wantedDigits - (digits - 3 * group), 0);
  Decimal shown = number;
  for (int i = 0; i < group; ++i) shown /= 1000;
  shown = shown.Round(places, round ? Rounding::HalfToEven : Rounding::TowardZero);

  const std::string text = InPlayersLanguage(WithoutTrailingZeros(ToText(shown))) +
                           Suffix(kGroups[group], useColor, useRichText);
  return withSpaces ? text : Replace(text, " ", "");
}

Color MetricSystem::GetMetricColor(const Decimal& number) {
  return number == 0 ? Color() : HexToColor(kGroups[GroupOf(number)].color);
}

Color MetricSystem::HexToColor(std::string_view hex) {
  Color color;
  // Digits after the sixth, such as those for alpha, are ignored.
  if (!FromText(Concat("#", hex.substr(0, 6)), color)) Log::Error("No colour: ", hex);
  return color;
}

std::string MetricSystem::ColorToHex(const Color& color) {
  return ToUpper(ToText(color.WithAlpha(1)).substr(1));
}

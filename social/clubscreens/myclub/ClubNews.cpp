/*
 * Turns an English line of club news into the player's language. It tries the patterns in turn,
 * takes the names and numbers out of the line and puts them into the translated pattern.
 */
#include "social/clubscreens/myclub/ClubNews.h"

#include "common/Localization.h"
#include "engine/data/Text.h"

#include <array>
#include <optional>

namespace {

// The first that fits is taken.
constexpr struct {
  // The English text is both the pattern to match and the fallback for the translation. Order
  // matters: "in place {0}" alone would also take "3 and moved up!" as its value, so it stands
  // behind the two longer ones.
  std::string_view key, english;
} kNews[] = {
    {"clubs_news_renamed", "The club is now called {0}"},
    {"clubs_news_level", "The club reached level {0}!"},
    {"clubs_news_up", "The club finished the season in place {0} and moved up!"},
    {"clubs_news_down", "The club finished the season in place {0} and moved down"},
    {"clubs_news_stayed", "The club finished the season in place {0}"},
    {"clubs_news_founded", "{0} founded the club"},
    {"clubs_news_joined", "{0} joined the club"},
    {"clubs_news_left", "{0} left the club"},
    {"clubs_news_leader", "{0} is now the leader"},
    {"clubs_news_co_leader", "{0} is now a co-leader"},
    {"clubs_news_member", "{0} is no longer a co-leader"},
    {"clubs_news_removed", "{0} was removed by {1}"},
    {"clubs_news_multiplier", "{0} raised the multiplier to x{1}"},
    {"clubs_news_gift", "{0} contributed {1}"},
};

// What stands in the line where the pattern has {0} and {1}. A {1} ends its pattern.
std::optional<std::array<std::string_view, 2>> Match(std::string_view line,
                                                     std::string_view pattern) {
  // Each pattern needs a {0}, or the substr below would start past its end and throw.
  const std::string_view before = pattern.substr(0, pattern.find("{0}"));
  if (!line.starts_with(before)) return {};
  line.remove_prefix(before.size());
  std::string_view after = pattern.substr(before.size() + 3);
  const bool second = after.ends_with("{1}");
  if (second) after.remove_suffix(3);
  // The last occurrence counts, so a name that contains the phrase stays whole. "Ann was removed
  // by Bob" splits into "Ann" and "Bob"; a pattern that ends with {0} matches at the end of the
  // line.
  const size_t at = line.rfind(after);
  if (at == line.npos || (!second && !line.ends_with(after))) return {};
  return {{line.substr(0, at), line.substr(at + after.size())}};
}

}  // namespace

std::string ClubNewsInPlayersLanguage(std::string_view line) {
  for (const auto& [key, english] : kNews)
    if (const auto found = Match(line, english))
      return Format(Localization::Localize(key, english), (*found)[0], (*found)[1]);
  return std::string(line);
}

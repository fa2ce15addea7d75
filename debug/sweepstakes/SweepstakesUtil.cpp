/*
 * Reads files for the digests and checks or reshapes text. The helpers that change text split it
 * into letters, work on that list and build the result from it, so they deal in letters and not in
 * single bytes.
 */
#include "debug/sweepstakes/SweepstakesUtil.h"

#include "engine/data/Files.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace Dovrelin {

std::string HashUtil::Read(const std::string& path) {
  auto bytes = Files::Read(path);
  // Throwing keeps a missing file apart from an empty one, which has a digest as well.
  if (!bytes) throw std::invalid_argument("File not found. (path)");
  return std::move(*bytes);
}

std::string StringUtil::ReverseString(std::string_view text) {
  std::vector<std::string> letters = Letters(text);
  std::ranges::reverse(letters);
  return Join(letters, "");
}

bool StringUtil::IsJson(std::string_view text) {
  const std::string bare = Trim(text);
  return (bare.starts_with('{') && bare.ends_with('}')) ||
         (bare.starts_with('[') && bare.ends_with(']'));
}

bool StringUtil::IsPlist(std::string_view text) {
  const std::string bare = Trim(text);
  // The two ends take 5 and 8 characters, 13 together, so a longer text has something between
  // them.
  return bare.size() > 13 && bare.starts_with("<?xml") && bare.ends_with("</plist>");
}

bool StringUtil::IsDigitsOnly(std::string_view text) {
  // An empty text passes, as there is no character to object to.
  return text.find_first_not_of("0123456789") == text.npos;
}

// Applies change to the first letter only; an empty text comes back empty.
static std::string WithFirst(std::string (*change)(std::string_view), std::string_view text) {
  std::vector<std::string> letters = Letters(text);
  if (!letters.empty()) letters[0] = change(letters[0]);
  return Join(letters, "");
}

std::string StringUtil::UpperFirst(std::string_view text) {
  return WithFirst(ToUpper, text);
}

std::string StringUtil::LowerFirst(std::string_view text) {
  return WithFirst(ToLower, text);
}

std::string StringUtil::ToCamelCase(std::string_view text, bool capitalized) {
  std::string out;
  bool raise = capitalized;
  for (const std::string& letter : Letters(text)) {
    const bool gap = letter == "-" || letter == "_";
    if (!gap) out += raise ? ToUpper(letter) : letter;
    // Only the letter right after a gap is raised: "word-list_name" gives "wordListName", or
    // "WordListName" if capitalized.
    raise = gap;
  }
  return out;
}

std::string StringUtil::SplitCamelCase(std::string_view text, std::string_view separator) {
  std::string out;
  bool first = true, afterDropped = false, afterUpper = false;
  for (const std::string& letter : Letters(text)) {
    const bool upper = ToLower(letter) != letter;
    const bool kept = upper || ToUpper(letter) != letter || IsDigitsOnly(letter);
    // A separator goes before a kept letter that follows a dropped one, or before a capital that
    // does not follow another capital. With "-", "fooBar baz" gives "foo-bar-baz" and "myURL"
    // gives "my-url".
    if (kept && !first && (afterDropped || (upper && !afterUpper))) out += separator;
    if (kept) out += letter;
    first = false;
    afterDropped = !kept;
    afterUpper = upper;
  }
  return ToLower(out);
}

}  // namespace Dovrelin

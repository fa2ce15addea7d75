// Checks the language tables that come with the game against each other and against the code.

#include "engine/data/Files.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <gtest/gtest.h>
#include <map>
#include <set>

namespace {

// `file` is kept beside the text so that a failed check can name the table in which the key
// stands.
struct Entry {
  std::string text, file;
};
using Table = std::map<std::string, Entry>;

// English is not in the list, as it is what these are compared with.
constexpr std::string_view kTextsTestLanguages[] = {"de", "es", "fr"};

// Merges all tables of one language under content/resources into one, whatever folder they lie in.
// A key may therefore stand only once in all of them: `emplace` keeps the first entry, and the
// failed check names both files.
Table ReadTable(std::string_view language) {
  Table table;
  for (const auto& file : std::filesystem::recursive_directory_iterator("content/resources")) {
    const std::string name = file.path();
    if (!name.ends_with(Concat("/texts/", language, ".txt"))) continue;
    for (const std::string& line : Split(Files::Read(file.path()).value_or(""), "\n")) {
      // Only the first '=' divides the line, so "a=b=c" gives the key "a" and the text "b=c".
      // Lines without one, such as empty ones, are passed over.
      const size_t equals = line.find('=');
      if (equals == line.npos || line.starts_with("//")) continue;
      const std::string key = Trim(line.substr(0, equals));
      // The tables write a line break as a backslash and an n. The key is trimmed but the text is
      // not, so blanks at its ends count.
      const Entry entry{Replace(line.substr(equals + 1), "\\n", "\n"), name};
      const auto [known, added] = table.emplace(key, entry);
      EXPECT_TRUE(added) << key << " stands in " << known->second.file << " and in " << name;
    }
  }
  return table;
}

// Reads the text literal at `at` (and those that go on with it) and moves behind it.
std::string Literal(const std::string& code, size_t& at) {
  std::string text;
  while (true) {
    while (at < code.size() && std::isspace(static_cast<unsigned char>(code[at]))) ++at;
    // Literals with only white space between them are joined, as the compiler does it. On return
    // `at` stands on the next character that is no space, which lets the caller look for a comma
    // there.
    if (at >= code.size() || code[at] != '"') return text;
    for (++at; at < code.size() && code[at] != '"'; ++at) {
      if (code[at] != '\\') {
        text += code[at];
      } else if (++at < code.size()) {
        text += code[at] == 'n' ? '\n' : code[at];
      }
    }
    // After a literal that is never closed this ends up one past the size, so callers must compare
    // `at` with the size before they read.
    ++at;
  }
}

// A game offers the languages for which its folder has a table; all that is shared needs them all.
bool NeedsLanguage(const std::string& file, std::string_view language) {
  // Code is judged like resources: "games/x/A.cpp" and "content/resources/games/x/a.xml" both
  // split into "games", "x" and so on, and both look for the table of x.
  const std::vector<std::string> folders = Split(Replace(file, "content/resources/", ""), "/");
  return folders.size() < 2 || folders[0] != "games" ||
         Files::Exists(Concat("content/resources/games/", folders[1], "/texts/", language, ".txt"));
}

// What code and templates ask for: the English text by key, empty where it is not told.
std::map<std::string, std::string> UsedKeys(std::string_view language) {
  std::map<std::string, std::string> used;
  // Reads up to three literals behind each `before`: key, English text and singular.
  // Localize("coins", "{0} coins", "{0} coin") gives "coins" and also "coins_singular". A call
  // whose key is no literal is skipped, and in a template no comma follows the key, so its English
  // stays empty.
  const auto find = [&](const std::string& text, std::string_view before) {
    for (size_t at = text.find(before); at != text.npos; at = text.find(before, at)) {
      at += before.size();
      const std::string key = Literal(text, at);
      if (key.empty()) continue;
      std::string& english = used[key];
      if (at < text.size() && text[at] == ',') english = Literal(text, ++at);
      if (english.empty() || at >= text.size() || text[at] != ',') continue;
      if (const std::string one = Literal(text, ++at); !one.empty()) used[key + "_singular"] = one;
    }
  };
  for (const char* root : {"app", "common", "ui", "economy", "device", "words", "events",
                           "features", "social", "games", "minigames", "content/resources"}) {
    if (!std::filesystem::exists(root)) continue;
    for (const auto& file : std::filesystem::recursive_directory_iterator(root)) {
      if (!NeedsLanguage(file.path(), language)) continue;
      const std::string ending = file.path().extension();
      // The iterator yields folders too. They and files of other kinds count as empty text, in
      // which nothing is found.
      const std::string text = ending == ".cpp" || ending == ".h" || ending == ".xml"
                                   ? Files::Read(file.path()).value_or("")
                                   : "";
      if (ending == ".xml") {
        if (Contains(text, "PanelryLocalize")) find(text, " key=");
      } else if (file.path().stem() != "Localization") {
        find(text, "Localize(");
        find(text, "LocalizedText(");
      }
    }
  }
  return used;
}

// A set, so a translation may reorder or repeat its slots: "{0} of {1}" and "{1}: {0}, {0}" both
// give {0} and {1}.
std::set<std::string> Slots(const std::string& text) {
  std::set<std::string> slots;
  for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1))
    slots.insert(text.substr(at, text.find('}', at) - at + 1));
  return slots;
}

std::vector<std::string> WordsOf(std::string text) {
  // Only ASCII characters are replaced. The bytes of "ß" or "Ä" are all 0x80 or above and must
  // stay, or words would be cut in two there.
  std::ranges::replace_if(
      text, [](unsigned char c) { return c < 0x80 && !std::isalpha(c); }, ' ');
  return Split(text, " ", EmptyParts::Drop);
}

}  // namespace

// Looks from two sides: every key asked for must be in the table, and so must every key that the
// English tables tell, unless its folder does not offer the language.
TEST(TextsTest, EveryTextIsTranslated) {
  const Table english = ReadTable("en");
  for (const std::string_view language : kTextsTestLanguages) {
    const auto used = UsedKeys(language);
    // Without this a search that finds nothing, say from the wrong working folder, would leave the
    // first loop below with nothing to check.
    ASSERT_TRUE(used.contains("coin_deals_upper"));  // found in the code at all
    const Table table = ReadTable(language);
    for (const auto& [key, text] : used)
      EXPECT_TRUE(table.contains(key)) << language << " lacks " << key << "=" << text;
    for (const auto& [key, entry] : english)
      EXPECT_TRUE(table.contains(key) || !NeedsLanguage(entry.file, language))
          << language << " lacks " << key << "=" << entry.text;
  }
}

TEST(TextsTest, TranslationsKeepTheSlots) {
  for (const std::string_view language : kTextsTestLanguages) {
    const auto used = UsedKeys(language);
    for (const auto& [key, entry] : ReadTable(language)) {
      EXPECT_TRUE(IsUtf8(entry.text)) << entry.file << " " << key;
      const auto english = used.find(key);
      // The slots are compared with the English in the code, so a key without a literal text there
      // is only checked for valid UTF-8.
      if (english == used.end() || english->second.empty()) continue;
      EXPECT_EQ(Slots(entry.text), Slots(english->second)) << entry.file << " " << key;
    }
  }
}

// `ToUpper` writes "GROẞ", so a text that comes in capitals does too.
TEST(TextsTest, GermanCapitalsKeepTheSharpS) {
  std::string texts = Files::Read("content/words/de.txt").value();
  for (const auto& [key, entry] : ReadTable("de")) texts += " " + entry.text;
  // Each word goes into one set by its capitals: `shouted` if it is written in capitals already,
  // `sharp` if they hold an "ẞ", `known` otherwise. "groß" puts "GROẞ" into `sharp`, "Wasser" puts
  // "WASSER" into `known`.
  std::set<std::string> shouted, known, sharp;
  for (const std::string& word : WordsOf(texts)) {
    const std::string upper = ToUpper(word);
    (word == upper ? shouted : Contains(upper, "ẞ") ? sharp : known).insert(upper);
  }
  ASSERT_TRUE(sharp.contains("GROẞ"));
  for (const std::string& word : shouted) {
    // A word that is also found in small letters with "ss" is right as it is. "GROSSE" is not
    // among these if only "große" is known: it turns into "GROẞE", which begins with "GROẞ", and
    // fails. Comparing beginnings catches endings that occur in capitals only.
    if (!Contains(word, "SS") || known.contains(word)) continue;
    for (const std::string& start : sharp)
      EXPECT_FALSE(Replace(word, "SS", "ẞ").starts_with(start)) << word << " begins as " << start;
  }
}

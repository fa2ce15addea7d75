/*
 * Expands dictionary stems into their inflected forms. The constructor sorts the rules by flag
 * into suffixes and prefixes; Inflect then looks up the flags of each stem and lets AddEndings
 * follow the suffixes from form to form. In between, text is held with one char32_t a letter, so
 * that sizes, cuts and conditions count letters and not bytes. Only AppendLine turns it back into
 * UTF-8.
 */
#include "tools/words/Affixes.h"

#include "tools/words/Letters.h"

#include <algorithm>
#include <utility>

namespace {

// The dictionary holds no letter of more than two bytes.
std::u32string Decoded(std::string_view text) {
  std::u32string letters;
  for (const unsigned char byte : text) {
    // A continuation byte is merged into the lead byte before it: ñ comes as C3 B1, and 3 << 6 |
    // 0x31 gives F1.
    if ((byte & 0xc0) == 0x80 && !letters.empty())
      letters.back() = (letters.back() & 0x1f) << 6 | (byte & 0x3f);
    else
      letters += byte;
  }
  return letters;
}

void AppendLine(std::string& text, std::u32string_view word) {
  for (const char32_t letter : word) {
    if (letter >= 0x80) text += static_cast<char>(0xc0 | letter >> 6);
    text += static_cast<char>(letter < 0x80 ? letter : 0x80 | (letter & 0x3f));
  }
  text += '\n';
}

// "casa/S" is a text and its flags; "0" is no text.
std::pair<std::u32string, std::u32string> TextAndFlags(std::string_view entry) {
  const size_t slash = entry.find('/');
  const std::string_view text = entry.substr(0, slash);
  return {text == "0" ? U"" : Decoded(text),
          slash == entry.npos ? U"" : Decoded(entry.substr(slash + 1))};
}

}  // namespace

Affixes::Affixes(std::string_view rules) {
  for (std::string_view line : LinesIn(rules)) {
    // "SFX S z ces z". The line that opens a flag's rules has a field less.
    const std::vector<std::string_view> fields = WordsIn(line);
    // A flag's opening line, such as "SFX S Y 12", has four fields and is passed over here, as are
    // all other settings.
    if (fields.size() < 5 || (fields[0] != "SFX" && fields[0] != "PFX")) continue;
    const auto [add, next] = TextAndFlags(fields[3]);
    (fields[0] == "SFX" ? suffixes_ : prefixes_)[Decoded(fields[1])[0]].push_back(
        {TextAndFlags(fields[2]).first, add, next, ConditionOf(Decoded(fields[4]))});
  }
}

// Each turn takes one letter or one bracket group off the front. For "[^ae]r", end is 4, "^ae"
// becomes the inverted choice "ae", and five signs are removed; then "r" follows. A "." becomes an
// inverted choice of no letters, which fits everything.
std::vector<Affixes::Choice> Affixes::ConditionOf(View text) {
  std::vector<Choice> condition;
  while (!text.empty()) {
    const bool group = text[0] == '[';
    const size_t end = group ? std::min(text.find(']'), text.size() - 1) : 0;
    View letters = group ? text.substr(1, end - 1) : text.substr(0, 1);
    const bool inverted = group ? letters.starts_with('^') : letters == U".";
    if (inverted) letters.remove_prefix(1);
    condition.push_back({Text(letters), inverted});
    text.remove_prefix(end + 1);
  }
  return condition;
}

bool Affixes::Rule::Fits(View word, bool atEnd) const {
  // Keeps the subtraction below from wrapping around when the word is shorter than the condition.
  if (word.size() < condition.size()) return false;
  if (!(atEnd ? word.ends_with(strip) : word.starts_with(strip))) return false;
  // The condition covers the last letters of the word for a suffix and the first ones for a
  // prefix; all_of goes through them in step with `at`.
  size_t at = atEnd ? word.size() - condition.size() : 0;
  return std::all_of(condition.begin(), condition.end(), [&](const Choice& choice) {
    return (choice.letters.find(word[at++]) != Text::npos) != choice.inverted;
  });
}

void Affixes::AddEndings(const Text& word, View flags, size_t longest,
                         std::vector<Text>& forms) const {
  // A word that is too long is left out, but its rules are still tried, since one may strip more
  // than it adds.
  if (word.size() <= longest) forms.push_back(word);
  for (const char32_t flag : flags) {
    const auto rules = suffixes_.find(flag);
    if (rules == suffixes_.end()) continue;
    for (const Rule& rule : rules->second) {
      // Compared as sums, because a difference of unsigned sizes could wrap. With longest 5, "luz"
      // less "z" plus "ces" gives 3 + 3 > 5 + 1, which is false, so "luces" is made.
      if (word.size() + rule.add.size() > longest + rule.strip.size()) continue;
      if (!rule.Fits(word, true)) continue;
      const Text form = word.substr(0, word.size() - rule.strip.size()) + rule.add;
      // The new form goes on with the flags of the rule, not with those of the word it came from,
      // so the recursion ends where these lead to no fitting rule.
      AddEndings(form, rule.next, longest, forms);
    }
  }
}

std::string Affixes::Inflect(std::string_view stems, size_t longest) const {
  std::string words;
  for (std::string_view line : LinesIn(stems)) {
    const auto [stem, flags] = TextAndFlags(line);
    std::vector<Text> forms;
    AddEndings(stem, flags, longest, forms);
    // A prefixed stem takes the stem's own flags along and so gets the same endings. AddEndings
    // looks only among the suffixes, so no second prefix is added.
    for (const char32_t flag : flags) {
      const auto rules = prefixes_.find(flag);
      if (rules == prefixes_.end()) continue;
      for (const Rule& rule : rules->second)
        if (rule.Fits(stem, false))
          AddEndings(rule.add + stem.substr(rule.strip.size()), flags, longest, forms);
    }
    for (const Text& form : forms) AppendLine(words, form);
  }
  return words;
}

// The rules by which a Hunspell dictionary makes plurals, verb forms and the like from its stems.
// It knows as much of the format as the Spanish dictionary uses: UTF-8, flags of one sign each, and
// no compounds.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

class Affixes {
 public:
  // The text of an .aff file.
  explicit Affixes(std::string_view rules);

  // The stems of a .dic file and all their forms, as far as they have at most `longest` letters.
  // One word a line.
  std::string Inflect(std::string_view stems, size_t longest) const;

 private:
  using Text = std::u32string;
  using View = std::u32string_view;

  // One letter of a condition: ".", "a", "[ae]" or "[^ae]".
  struct Choice {
    Text letters;
    bool inverted = false;
  };
  struct Rule {
    Text strip, add;
    Text next;  // flags of the form that it makes
    std::vector<Choice> condition;

    bool Fits(View word, bool atEnd) const;
  };
  using Rules = std::map<char32_t, std::vector<Rule>>;  // by flag

  static std::vector<Choice> ConditionOf(View text);
  void AddEndings(const Text& word, View flags, size_t longest, std::vector<Text>& forms) const;

  Rules prefixes_, suffixes_;
};

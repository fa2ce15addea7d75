#include "common/ForeignText.h"

#include "engine/data/Text.h"

std::string ForeignText(std::string_view text) {
  constexpr size_t kLongest = 200, kLongestLetter = 40;  // letters; bytes of one, with its accents
  std::vector<std::string> letters = Letters(RepairUtf8(text));
  if (letters.size() > kLongest) letters.resize(kLongest);
  std::string safe;
  for (const std::string& letter : letters) {
    if (letter.size() > kLongestLetter) continue;
    const bool control = static_cast<unsigned char>(letter[0]) < ' ';
    // A tag that changes nothing keeps the bracket from beginning one.
    safe += control ? " " : Replace(letter, "<", "<<size=100%></size>");
  }
  return safe;
}

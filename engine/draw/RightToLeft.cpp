#include "engine/draw/RightToLeft.h"

#include <string_view>
#include <utility>

namespace {

constexpr int kLam = 0x644, kTatweel = 0x640;  // the latter only draws out a word
constexpr int kHamza = 0x621, kZeroWidth = 0x200c;

// Up to four shapes, one after the other: alone, at the end, at the beginning, in the middle. A
// letter with two joins only the one before it.
struct ArabicForms {
  int first = 0, count = 0;
};

ArabicForms FormsOf(int letter) {
  // From U+0621 on, in their order; from U+FE80 on stand the shapes.
  constexpr std::string_view kCounts = "122224242444442222444444440000004444444224";
  const int index = letter - kHamza;
  if (index >= 0 && index < static_cast<int>(kCounts.size())) {
    int first = 0xfe80;
    for (const char count : kCounts.substr(0, static_cast<size_t>(index))) first += count - '0';
    return {first, kCounts[static_cast<size_t>(index)] - '0'};
  }
  constexpr std::pair<int, ArabicForms> kPersian[] = {
      {0x67e, {0xfb56, 4}}, {0x686, {0xfb7a, 4}}, {0x698, {0xfb8a, 2}},
      {0x6a9, {0xfb8e, 4}}, {0x6af, {0xfb92, 4}}, {0x6cc, {0xfbfc, 4}},
  };
  for (const auto& [other, forms] : kPersian)
    if (other == letter) return forms;
  return {};
}

bool JoinsNext(int letter) {
  return letter == kTatweel || FormsOf(letter).count == 4;
}

// Lam and Alef are one sign, alone or at the end.
int LamAlef(int alef) {
  return alef == 0x622   ? 0xfef5
         : alef == 0x623 ? 0xfef7
         : alef == 0x625 ? 0xfef9
         : alef == 0x627 ? 0xfefb
                         : 0;
}

}  // namespace

bool RightToLeft::Has(int letter) {
  return letter == kZeroWidth || (letter >= 0x590 && letter < 0x900) ||
         (letter >= 0xfb1d && letter < 0xfe00) || (letter >= 0xfe70 && letter < 0xfeff);
}

int RightToLeft::Shape(int before, int letter, int after) {
  if (before == kLam && LamAlef(letter)) return kZeroWidth;
  const ArabicForms forms = FormsOf(letter);
  const bool joined = JoinsNext(before) && forms.count > 1;
  if (letter == kLam && LamAlef(after)) return LamAlef(after) + joined;
  if (forms.count == 0) return letter;
  const bool joins = forms.count == 4 && (after == kTatweel || FormsOf(after).count > 1);
  return forms.first + joined + 2 * joins;
}

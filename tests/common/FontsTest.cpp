/*
 * Checks that the standard font has glyphs for many scripts, by comparing the width of each letter
 * with that of an unassigned character.
 */
#include "engine/ui/Fonts.h"
#include "tests/support/GameTest.h"

using FontsTest = GameTest;

TEST_F(FontsTest, HaveLettersForNamesFromManyPlaces) {
  Font& font = *Fonts::standard();
  const auto widthOf = [&](const char* letter) { return font.Advance(font.LetterId(letter)); };
  const float ofNone = widthOf("\u0378");  // stands for nothing, and shows as a box
  for (const char* const letter : {"Ł", "Ж", "Ω", "Ա", "ქ", "ש", "ع", "王", "あ", "김", "👑"})
    EXPECT_NE(widthOf(letter), ofNone) << letter;
}

/*
 * Checks how amounts are written by a pattern and by the player's language. The same amount goes
 * through AmountText, which follows the language, and PlainAmountText, which does not.
 */
#include "common/AmountText.h"
#include "common/MetricSystem.h"
#include "engine/data/Decimal.h"
#include "tests/common/Speak.h"
#include "tests/support/GameTest.h"

using AmountTextTest = GameTest;

TEST_F(AmountTextTest, FollowsThePattern) {
  struct Case {
    const char *amount, *pattern, *text;
  };
  // Halves round away from zero here: 1234567.5 gives 1,234,568. An amount that rounds to nothing,
  // such as -0.4, also loses its minus sign.
  for (const Case& c : {Case{"0", "#,##0", "0"}, Case{"999", "#,##0", "999"},
                        Case{"1234567.5", "#,##0", "1,234,568"}, Case{"-1000", "#,##0", "-1,000"},
                        Case{"-0.4", "#,##0", "0"}, Case{"1234.5", "#,##0.00", "1,234.50"},
                        Case{"1234", "0.0", "1234.0"}})
    EXPECT_EQ(AmountText(Decimal(c.amount), c.pattern), c.text);
}

TEST_F(AmountTextTest, IsWrittenAsInThePlayersLanguage) {
  const std::pair<std::string_view, std::string> cases[] = {{"en", "1,234.50 1.23M"},
                                                            {"es", "1.234,50 1,23M"},
                                                            {"fr", "1\u00a0234,50 1,23M"},
                                                            {"de", "1.234,50 1,23M"}};
  for (const auto& [language, text] : cases) {
    Speak(language);
    EXPECT_EQ(Concat(AmountText(Decimal("1234.5"), "#,##0.00"), " ",
                     MetricSystem::Abbreviate(1'230'000, 3, true, false, 1000, false, false)),
              text);
    // Must be the same after each change of language.
    EXPECT_EQ(PlainAmountText(Decimal("1234.5"), "#,##0.00"), "1,234.50");
  }
}

#include "common/AmountText.h"
#include "engine/data/Decimal.h"

#include <gtest/gtest.h>

TEST(AmountTextTest, FollowsThePattern) {
  struct Case {
    const char *amount, *pattern, *text;
  };
  for (const Case& c : {Case{"0", "#,##0", "0"}, Case{"999", "#,##0", "999"},
                        Case{"1234567.5", "#,##0", "1,234,568"}, Case{"-1000", "#,##0", "-1,000"},
                        Case{"-0.4", "#,##0", "0"}, Case{"1234.5", "#,##0.00", "1,234.50"},
                        Case{"1234", "0.0", "1234.0"}})
    EXPECT_EQ(AmountText(Decimal(c.amount), c.pattern), c.text);
}

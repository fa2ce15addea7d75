// A price on show is the one that is charged, also when the server changes it meanwhile.

#include "app/player/Player.h"
#include "engine/data/Text.h"
#include "tests/program/RowPlayer.h"

namespace {

using PricesTest = RowPlayer;

// One button with a price: the knob that sets it, and in to7 the value of that knob which makes
// the price 7.
struct PriceRow {
  GameId game;
  int level;
  std::string_view before;  // what brings the button: a command of the driver
  std::string button;
  std::string_view knob, to7;
};

// Adds both currencies, so that a row need not say in which one its button is paid.
int Wealth() {
  return App::Player()->credits().ToInt() + App::Player()->gems();
}

TEST_F(PricesTest, FollowTheirKnobsWhileTheyAreOnShow) {
  const PriceRow rows[] = {
      {GameId::Lexomire, 30, "idle", "HintButton", "hint_cost", "7"},
      {GameId::Tilewhirl, 40, "idle", "Hint", "hint_cost", "7"},
      {GameId::Saywheel, 12, "idle", "Hint", "swq_p_ups", R"({"hint": {"c": 7}})"},
      {GameId::Saywheel, 12, "solve", "NextPuzzle", "swq_gp", R"({"lef": 7})"},
      {GameId::Pairsnap, 4, "idle", "Hint", "p_ups", R"({"h_c": 7})"},
  };
  for (const PriceRow& row : rows) {
    SCOPED_TRACE(Concat(ToText(row.game), " ", row.knob));
    Choose(row.game);
    Begin(row.level);
    // Enough of either currency, or the tap would buy nothing.
    App::Player()->SetCredits(2000);
    App::Player()->AddGems(100, "Not Tracked");
    EnterLevel();
    GetTo(std::string(row.before));
    GetTo("until " + row.button);
    const std::string shipped = Text(row.button);
    Do(Concat("knob word_gameplay.", row.knob, " ", row.to7));
    EXPECT_THAT(Text(row.button), testing::EndsWith("7"));
    // Null takes the override back, and the shipped price must return.
    Do(Concat("knob word_gameplay.", row.knob, " null"));
    EXPECT_EQ(Text(row.button), shipped);
    const int before = Wealth();
    GetTo("tap " + row.button);
    // The charge may come some frames after the tap. If wealth falls from 2100 to 1980, the
    // shipped label must end with "120".
    EXPECT_TRUE(Until([&] { return Wealth() < before; }));
    EXPECT_THAT(shipped, testing::EndsWith(ToText(before - Wealth())));
  }
}

}  // namespace

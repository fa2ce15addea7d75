/*
 * Checks how parts of the program register for certain games and take effect when one of them is
 * chosen. Plugs are filtered by game and sorted; questions pick the answer for the narrowest set
 * of games; steps run by order number; and InPlaceOf swaps a class for its subclass. Choose sets
 * the game, and the same registrations are then asked again. The driver's commands report on them
 * as lines of JSON.
 */
#include "app/GameTypes.h"
#include "app/InPlaceOf.h"
#include "app/Plugs.h"
#include "app/Steps.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "tests/support/GameTest.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace Cards {
struct Dealer : Component {
  int hands = 0;
};
struct QuickDealer : Dealer {};
struct Table : Component {};
}  // namespace Cards

namespace {

constexpr Games kCardGames = Games::Family("cards");
constexpr Games kRubcard{GameId::Rubcard};
// These entries make the two games members of the family, which kCardGames refers to by name
// alone.
const GameTypes::Entry rubcard({.id = GameId::Rubcard, .families = {kCardGames}});
const GameTypes::Entry numberfill({.id = GameId::Numberfill, .families = {kCardGames}});

DESCRIBE_AS("Cards.Dealer", Cards::Dealer, Component) {
  FIELDS(hands);
}
// Concerns Rubcard alone: whoever makes a Dealer there gets a QuickDealer.
const InPlaceOf<Cards::Dealer, Cards::QuickDealer> quick(kRubcard);

using PlugsTest = GameTest;

TEST_F(PlugsTest, CountInTheirGamesByOrderThenByName) {
  Plugs<int> list;
  // The values are the places expected in the result, while the plugs are added out of order. At
  // equal order 20 the name decides, so "a" comes before "b".
  list.Add({kAllGames, 20, "b"}, 3);
  list.Add({kCardGames, 20, "a"}, 2);
  list.Add({kCardGames.Except(GameId::Rubcard), 10}, 1);
  list.Add({Games{GameId::Tilewhirl, GameId::Rubcard}, 30}, 4);

  // With no game chosen, just the plug for all games counts.
  EXPECT_THAT(list.All(), ElementsAre(3));
  Choose(GameId::Numberfill);
  EXPECT_THAT(list.All(), ElementsAre(1, 2, 3));
  // Rubcard is excepted from the plug of value 1 but is named in the last one, which gives 2, 3,
  // 4.
  Choose(GameId::Rubcard);
  EXPECT_THAT(list.All(), ElementsAre(2, 3, 4));
  Choose(GameId::Tilewhirl);
  EXPECT_THAT(list.All(), ElementsAre(3, 4));
}

TEST_F(PlugsTest, TheNarrowerAnswerCountsAndTwoAlikeAreAFault) {
  Question<int> question("Cards.seats");
  // All three answers fit Rubcard, where the single game wins with 1. Numberfill is left with the
  // family's 2, and Lexomire, outside the family, with 3.
  const Answer own(kRubcard, question, [] { return 1; });
  const Answer all(kAllGames, question, [] { return 3; });
  const Answer family(kCardGames, question, [] { return 2; });
  for (const auto& [game, seats] : {std::pair(GameId::Rubcard, 1), std::pair(GameId::Numberfill, 2),
                                    std::pair(GameId::Lexomire, 3)}) {
    Choose(game);
    EXPECT_EQ(question(), seats);
    EXPECT_THAT(AnyPlugs::Faults(game), IsEmpty());
  }

  // As wide as the family answer above, so neither can win in Numberfill. Lexomire is not in the
  // family and reports no fault.
  const Answer again(kCardGames, question, [] { return 4; });
  EXPECT_THAT(AnyPlugs::Faults(GameId::Lexomire), IsEmpty());
  EXPECT_THAT(AnyPlugs::Faults(GameId::Numberfill),
              ElementsAre(HasSubstr("\"Cards.seats\" twice: from PlugsTest.cpp")));
}

TEST_F(PlugsTest, TheDriverListsWhatNobodyAnswers) {
  Question<bool, int> question("Cards.trumps");
  const Answer answer(kRubcard, question, [](int card) { return card > 10; });
  const Json open = Json().Set("question", "Cards.trumps").Set("asked", 1);
  // Without an answer the result is false, although 11 would pass the test above. The call itself
  // is counted, hence "asked" 1 in the expected line.
  EXPECT_FALSE(question(11));
  EXPECT_THAT(Lines("unanswered"), Contains(open));

  Choose(GameId::Rubcard);
  EXPECT_TRUE(question(11));
  EXPECT_THAT(Lines("unanswered"), Not(Contains(open)));
}

TEST_F(PlugsTest, TheDriverShowsWhoComesWhen) {
  Steps<> rounds("Cards.rounds");
  // Registered in reverse, so the listing has to be sorted by number.
  const Step second(kCardGames, rounds, 20, [] {});
  const Step first(kAllGames, rounds, 10, [] {});
  const auto turns = [this] {
    std::string turns;
    for (const Json& turn : Lines("order Cards"))
      turns += Concat(turn["order"].Int(), ' ', Split(turn["from"].Text(), ":").front(), ' ');
    return turns;
  };
  EXPECT_EQ(turns(), "10 PlugsTest.cpp ");
  Choose(GameId::Rubcard);
  EXPECT_EQ(turns(), "10 PlugsTest.cpp 20 PlugsTest.cpp ");
  // A prefix that matches no steps makes the command fail instead of listing nothing.
  EXPECT_FALSE(Does("order Chess"));
}

TEST_F(PlugsTest, ASubclassStandsInOnlyInItsGame) {
  for (const GameId game : {GameId::Rubcard, GameId::Numberfill}) {
    Choose(game);
    WriteResource("cards/Seat.xml", R"(<object name="Seat"><Cards.Dealer hands="4"/></object>)");
    auto* const copied = Resources::Make<Cards::Dealer>("cards/Seat", root_);
    ASSERT_TRUE(copied);
    EXPECT_EQ(copied->hands, 4);
    // Both ways of making a Dealer are checked, from a resource and by Add. The field set in the
    // resource arrives in the subclass as well.
    for (Cards::Dealer* dealer : {copied, root_->Add<Cards::Dealer>()})
      EXPECT_EQ(dynamic_cast<Cards::QuickDealer*>(dealer) != nullptr, game == GameId::Rubcard);
  }
}

TEST_F(PlugsTest, AClassHasOneNameWhateverItsNamespace) {
  // Table has no description, so its name is the bare class name; Dealer keeps the dotted name it
  // was described with.
  EXPECT_EQ(TypeName<Cards::Table>(), "Table");
  EXPECT_EQ(TypeName<Cards::Dealer>(), "Cards.Dealer");
}

}  // namespace

/*
 * Tests that progress in an event is found again only in the run in which it was saved. It is kept
 * in two ways: as a record of its own and as marked fields of a component. LoadFor comes first, as
 * it also ties the progress to its run.
 */
#include "app/player/EventProgression.h"
#include "app/player/RunId.h"
#include "tests/support/GameTest.h"

struct LanternsProgress : EventProgression {
  int run = 0, stamp = 0, lit = 0;
  std::string_view Key() const override { return "lanterns_prg"; }
};
DESCRIBE(LanternsProgress) {
  // These marks say which fields hold the run's id and its time, by which LoadFor knows its own.
  Field("run", &Described::run).Mark("run");
  Field("stamp", &Described::stamp).Mark("run", "timestamp");
  FIELDS(lit);
}

class Lanterns : public Component {
 public:
  int lit = 0;
  OwnProgression kept{*this, {"lanterns"}};
};
DESCRIBE(Lanterns, Component) {
  Field("lit", &Described::lit).Mark("kept");
}

using EventProgressionTest = GameTest;

TEST_F(EventProgressionTest, GoesOnInTheSameRunAndBeginsAnewInAnother) {
  const RunId first{.id = 7, .serverTimestamp = 100};
  LanternsProgress record;
  Lanterns handler;
  EXPECT_FALSE(record.LoadFor(first));
  EXPECT_FALSE(handler.kept.LoadFor(first));
  record.lit = handler.lit = 5;
  record.SaveToJSON();
  handler.kept.SaveToJSON();

  // The same id with another time, 101 instead of 100, is another run too. The last entry finds 5
  // again, since loading for other runs has not removed what was saved.
  for (const auto& [run, lit] :
       {std::pair{first, 5}, {RunId{8, 100}, 0}, {RunId{7, 101}, 0}, {first, 5}}) {
    LanternsProgress next;
    EXPECT_EQ(next.LoadFor(run), lit > 0);
    EXPECT_EQ(next.lit, lit);
    EXPECT_EQ(next.run, run.id);
  }
  Lanterns next, afterThat;
  EXPECT_TRUE(next.kept.LoadFor(first));
  EXPECT_EQ(next.lit, 5);
  EXPECT_FALSE(afterThat.kept.LoadFor({.id = 8}));
  EXPECT_EQ(afterThat.lit, 0);
}

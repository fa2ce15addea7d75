/*
 * Checks how described records are read from JSON and written back, for the server and for the
 * Keystash form. Each model lists its fields once, and marks on a field change its key, its form
 * or its allowed range. Decode overlays what it finds on the present values, so the defaults in
 * the structs show which fields were left alone.
 */
#include "app/support/EncodableModel.h"
#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Log.h"
#include "net/Logger.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
struct Tier : EncodableModel {
  int level = 1;
  Decimal coins = 5;
  bool open = false;
  std::string title = "none";
  std::vector<int> steps;
  Json extra;
};
struct SpecialTier : Tier {
  float bonus = 0;
};
const auto tier = Describe<Tier>("TestTier")
                      .Field("level", &Tier::level)
                      .Mark("prefs", "l")
                      .Field("coins", &Tier::coins)
                      .Field("is_open", &Tier::open)
                      .Field("title", &Tier::title)
                      .Field("steps", &Tier::steps)
                      .Field("extra", &Tier::extra);
// The fields of Tier are inherited and written first, with bonus after them.
DESCRIBE_AS("TestSpecialTier", SpecialTier, Tier) {
  FIELDS(bonus);
}

struct Ladder : EncodableModel {
  std::vector<Json> anything;
  std::vector<Tier> tiers;
  Tier best;
};
DESCRIBE_AS("TestLadder", Ladder) {
  FIELDS(anything, tiers, best);
}
}  // namespace

TEST(EncodableModel, ListsKeepWhateverIsInThem) {
  const std::string anything = R"([7,"gold",true,[1,[2]],{"a":[3]}])";
  Ladder ladder;
  ladder.Decode(*Json::Parse(R"({"tiers":[{"title":"Old"}]})"));
  // The second answer replaces the whole list instead of merging by position, so the first tier
  // has the title "none" again and not "Old".
  ladder.Decode(*Json::Parse(
      R"({"tiers":[{"level":2},{"steps":[4]}],"best":{"level":9},"anything":)" + anything + "}"));
  ASSERT_EQ(ladder.tiers.size(), 2u);
  EXPECT_EQ(ladder.tiers[0].title, "none");
  EXPECT_THAT(ladder.tiers[1].steps, ElementsAre(4));

  const Json sent = ladder.Encode();
  EXPECT_EQ(sent["anything"].Write(), anything);
  EXPECT_EQ(sent["tiers"][1]["level"].Int(), 1);
  // The chosen form is handed down to nested records, so best also uses the short key.
  EXPECT_EQ(ladder.Encode(EncodableModel::TemplateModel::Keystash)["best"]["l"].Int(), 9);
}

TEST(EncodableModel, GoesThereAndBack) {
  SpecialTier special;
  // The comparison is of exact text: keys must keep the order of description, and 0.10 must keep
  // its last zero.
  const char* const text = R"({"level":3,"coins":0.10,"is_open":true,"title":"Gold","steps":[1,2],)"
                           R"("extra":{"a":null},"bonus":0.5})";
  special.Decode(*Json::Parse(text));
  EXPECT_THAT(special.steps, ElementsAre(1, 2));
  EXPECT_EQ(special.Encode().Write(), text);

  const Json stored = special.Encode(EncodableModel::TemplateModel::Keystash);
  EXPECT_EQ(stored["l"].Int(), 3);
  EXPECT_FALSE(stored.Has("level"));
  Tier other;
  // Must be read in the form it was written in, since the key "level" is absent from it.
  other.Decode(stored, EncodableModel::TemplateModel::Keystash);
  EXPECT_EQ(other.level, 3);
}

TEST(EncodableModel, WhatIsAbsentOrMisfitsChangesNothing) {
  LogCapture log;
  Tier model;
  // Three of the four values do not fit their fields. Each of those is skipped by itself, so the
  // title is still taken.
  model.Decode(*Json::Parse(R"({"coins": "many", "level": {}, "title": "Silver", "extra": [1]})"));
  EXPECT_EQ(model.coins, 5);
  EXPECT_EQ(model.level, 1);
  EXPECT_EQ(model.title, "Silver");
  EXPECT_TRUE(model.extra.IsNull()) << "a list is no object";
  EXPECT_TRUE(log.Has("key: \"coins\" value: \"many\""));
  EXPECT_FALSE(log.Has("DECODE WARNING"));

  Logger::EncodableModel = true;
  model.Decode(Json::EmptyObject());
  // The switch is global, so it is turned off again before other tests run.
  Logger::EncodableModel = false;
  EXPECT_TRUE(log.Has("DECODE WARNING: level doesn't exist in Server"));
}

TEST(EncodableModel, AmountsAreExact) {
  // The last amount has more digits than a float can hold, so a detour through one would show.
  const std::pair<const char*, const char*> cases[] = {
      {"12", "12"}, {"\"12\"", "12"}, {"\"1,000\"", "1000"}, {"12.345678901", "12.345678901"}};
  for (const auto& [sent, amount] : cases) {
    Tier model;
    model.Decode(*Json::Parse(Concat("{\"coins\": ", sent, "}")));
    EXPECT_EQ(model.coins, Decimal(amount)) << sent;
  }
}

TEST(EncodableModel, MergesOnlyTheSameClass) {
  SpecialTier mine, theirs;
  theirs.level = 8;
  theirs.bonus = 2;
  Tier plain;
  // A SpecialTier is also a Tier, but the classes must be equal, not just related: level stays 1
  // and does not become 8.
  plain.Merge(theirs);
  EXPECT_EQ(plain.level, 1);
  mine.Merge(theirs);
  EXPECT_EQ(mine.level, 8);
  EXPECT_EQ(mine.bonus, 2);
}

namespace {
struct Shelf : EncodableModel {
  std::vector<Tier> tiers;
  std::vector<bool> open;
  int books = 3;
};
DESCRIBE_AS("TestShelf", Shelf) {
  // Folded means that the list travels as text, and each tier inside that text is again text with
  // its own JSON.
  Field("tiers", &Shelf::tiers).Mark("folded");
  FIELDS(open);
  Field("books", &Shelf::books).Mark("least", "-1").Mark("most", "12");
}
}  // namespace

TEST(EncodableModel, FoldsRecordsIntoText) {
  Shelf shelf;
  // The unmarked list open is also accepted as text, but it is sent back as a plain list.
  shelf.Decode(*Json::Parse(R"({"tiers": "[\"{\\\"level\\\":7}\"]", "open": "[true,false]"})"));
  ASSERT_EQ(shelf.tiers.size(), 1u);
  EXPECT_EQ(shelf.tiers[0].level, 7);
  EXPECT_THAT(shelf.open, ElementsAre(true, false));

  const Json sent = shelf.Encode();
  EXPECT_EQ(sent["open"], Json("[true,false]"));
  const Json tiers = Json::Parse(sent["tiers"].Text()).value();
  // A bare 0 is also a null pointer constant and could fit an operator that takes a name, so the
  // type is spelled out.
  EXPECT_EQ(tiers[size_t{0}], Json(shelf.tiers[0].Encode().Write()));
}

TEST(EncodableModel, KeepsNumbersWithinTheirBounds) {
  // Both ends belong to the range. Values outside are refused, not moved to the nearest end: 13
  // leaves the default 3 and does not give 12.
  const std::pair<int, int> cases[] = {{-2, 3}, {-1, -1}, {12, 12}, {13, 3}};
  for (const auto& [sent, taken] : cases) {
    Shelf shelf;
    shelf.Decode(Json().Set("books", sent));
    EXPECT_EQ(shelf.books, taken) << sent;
  }
}

namespace {
struct Ticket : EncodableModel {
  EncodableModel::TemplateModel place = TemplateModel::Server;
  float share = 0;
  bool used = false;
  DateTime day;
  std::vector<int> seats, rows;
};
}  // namespace
ENUM_NAMES(EncodableModel::TemplateModel, Server, Keystash)
DESCRIBE_AS("TestTicket", Ticket) {
  // The only field whose absence makes Decode return false. It is written as its number, though
  // the enumeration has names.
  Required("place", &Ticket::place).Mark("number");
  Field("share", &Ticket::share).Mark("text");
  Field("used", &Ticket::used).Mark("if any");
  Field("day", &Ticket::day).Mark("date", "MM/dd/yyyy");
  // An empty list leaves its key out altogether; rows, with "null" in the mark, keeps its key and
  // writes null.
  Field("seats", &Ticket::seats).Mark("if any");
  Field("rows", &Ticket::rows).Mark("if any", "null");
}

TEST(EncodableModel, WritesFieldsAsTheyAreMarked) {
  for (const char* text :
       {R"({"place":1,"share":"0.5","used":true,"day":"03/10/2027","seats":[4],"rows":[2]})",
        R"({"place":0,"share":"0","day":"01/01/0001","rows":null})"}) {
    Ticket ticket;
    EXPECT_TRUE(ticket.Decode(*Json::Parse(text)));
    EXPECT_EQ(ticket.Encode().Write(), text);
  }
  Ticket ticket;
  EXPECT_FALSE(ticket.Decode(*Json::Parse(R"({"share":"1"})"))) << "a required field is absent";
  // "Moon" is none of the enumeration's names, and a required field that cannot be read fails like
  // an absent one.
  EXPECT_FALSE(ticket.Decode(*Json::Parse(R"({"place":"Moon"})")));
}

/*
 * Pins down how JSON is parsed, looked up, changed, compared and written. Most tests go from text
 * to a value with `Parsed` and back with `Write`, so one comparison covers both directions.
 * Hand-picked tables hold the edge cases of syntax and conversion, and the last test feeds random
 * trees through the same round trip. Wrong use of a value is expected to give a fallback, a null
 * or a logged error.
 */
#include "engine/data/Decimal.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"

#include <gtest/gtest.h>

// A failed parse is recorded with its message and then replaced by null, so the calling test goes
// on instead of touching an empty optional.
static Json Parsed(std::string_view text) {
  std::string error;
  const auto json = Json::Parse(text, &error);
  EXPECT_TRUE(json) << text << ": " << error;
  return json.value_or(Json());
}

TEST(JsonTest, WritesWhatItRead) {
  const std::string cases[] = {
      "null",
      "true",
      R"("")",
      "-0",
      "1.10",
      "1E300",
      "123456789012345678901234567890.000",
      R"({"b":1,"a":[{},[],""],"é":"\"\\\n\u0001/😀"})",
  };
  for (const std::string& text : cases) EXPECT_EQ(Parsed(text).Write(), text);
  EXPECT_EQ(Parsed("\xEF\xBB\xBF [1 , \"\\u00e9\\ud83d\\ude00\\/\"]\n").Write(), R"([1,"é😀/"])");
  // A repeated key keeps the place of its first appearance and takes the value of its last.
  EXPECT_EQ(Parsed(R"({"a":1,"b":2,"a":[3]})").Write(), R"({"a":[3],"b":2})");
  EXPECT_EQ(Parsed(R"({"a":[1,{"b":null}],"c":{},"d":[]})").WritePretty(),
            "{\n  \"a\": [\n    1,\n    {\n      \"b\": null\n    }\n  ],\n  \"c\": {},\n"
            "  \"d\": []\n}\n");
}

TEST(JsonTest, SaysWhatIsWrongAndWhere) {
  // An empty `part` only asks for some message. Texts with a zero byte are built with a length,
  // because the parser has to see what follows the zero and reject it.
  const struct {
    std::string text, part;
  } cases[] = {
      {"", "(line 1, column 1)"},
      {"{\n \"a\": 1,\n \"b\" 2}", "(line 3, column 6)"},
      {"[1] x", "(line 1, column 5)"},
      {std::string("[1]\0[2]", 7), "(line 1, column 4)"},
      {std::string("\0", 1), "(line 1, column 1)"},
      {"[1,]", "column 4"},
      {"[01]", "column 3"},
      {"[+1]", ""},
      {"[1.]", ""},
      {"[NaN]", ""},
      {"[1e400]", "too big"},
      {"{a:1}", ""},
      {"\"\n\"", ""},
      {"\"\xff\"", ""},
      {"\"\xed\xa0\x80\"", ""},
      {R"("\ud800")", ""},
      {R"("\ude00")", "pair"},
      {R"({"\ude00":1})", "pair"},
      {R"("\x")", ""},
      {"[\"a", ""},
      {std::string(201, '[') + std::string(201, ']'), "deep"},
      {std::string(1'000'000, '['), "deep"},
  };
  for (const auto& [text, part] : cases) {
    std::string error;
    EXPECT_FALSE(Json::Parse(text, &error)) << text.substr(0, 50);
    EXPECT_FALSE(error.empty());
    EXPECT_TRUE(Contains(error, part)) << error;
  }
  // 200 levels are the deepest nesting accepted; the table above shows 201 refused.
  EXPECT_TRUE(Json::Parse(std::string(200, '[') + std::string(200, ']')));
}

TEST(JsonTest, GivesTheFallbackWhenAValueDoesNotFit) {
  // -1 is the fallback passed for the numbers, while Bool() uses its own default of false. A
  // number fits a whole type by its value and not its spelling: "5.0" gives 5, but "1.50" gives
  // -1. 2147483648 is one above the largest int, so only `whole` falls back.
  const struct {
    const char* text;
    int whole;
    int64_t large;
    double number;
    bool truth;
    const char* decimal;
  } cases[] = {
      {"5", 5, 5, 5, false, "5"},
      {"1", 1, 1, 1, true, "1"},
      {R"("12")", 12, 12, 12, false, "12"},
      {"5.0", 5, 5, 5, false, "5.0"},
      {"2e3", 2000, 2000, 2000, false, "2000"},
      {"1.50", -1, -1, 1.5, false, "1.50"},
      {"2147483648", -1, 2147483648, 2147483648, false, "2147483648"},
      {"9223372036854775808", -1, -1, 9223372036854775808.0, false, "9223372036854775808"},
      {"1e300", -1, -1, 1e300, false, "-1"},
      {"true", -1, -1, -1, true, "-1"},
      {R"("True")", -1, -1, -1, true, "-1"},
      {R"("x")", -1, -1, -1, false, "-1"},
      {"null", -1, -1, -1, false, "-1"},
      {"[7]", -1, -1, -1, false, "-1"},
  };
  for (const auto& c : cases) {
    const Json json = Parsed(c.text);
    EXPECT_EQ(json.Int(-1), c.whole) << c.text;
    EXPECT_EQ(json.Long(-1), c.large) << c.text;
    EXPECT_EQ(json.Double(-1), c.number) << c.text;
    EXPECT_EQ(json.Bool(), c.truth) << c.text;
    EXPECT_EQ(ToText(json.Decimal(-1)), c.decimal) << c.text;
  }
  EXPECT_EQ(Json("a").Text(), "a");
  EXPECT_EQ(Json(12).Text(), "12");
  EXPECT_EQ(Json().Text("none"), "none");
}

TEST(JsonTest, LookingNeverCreates) {
  const Json json = Parsed(R"({"a":{"b":[1,2]}})");
  EXPECT_EQ(json["a"]["b"][1].Int(), 2);
  // Each step through an absent member or a wrong kind gives null, which can be asked again, so
  // chains need no checks between steps.
  EXPECT_TRUE(json["x"]["y"][3]["z"].IsNull());
  EXPECT_TRUE(json["a"]["b"][2].IsNull());
  EXPECT_TRUE(json["a"][0].IsNull());
  EXPECT_FALSE(json.Has("x"));
  EXPECT_EQ(json.size(), 1u);
}

TEST(JsonTest, IsChangedStepByStep) {
  Json json;
  json.Set("a", 1).Set("b", Decimal("1.10")).Set("c", Json().Add("x").Add(2.5).Add(true));
  // Setting null keeps the member and its place; only Remove takes it out.
  json.Set("a", nullptr);
  json.Edit("d").Set("e", 1e300 * 10);
  // ["x",2.5,true] becomes ["x","y",true] and then, without its first element, ["y",true].
  json.Edit("c").Set(1, "y").Remove(0);
  EXPECT_EQ(json.Write(), R"({"a":null,"b":1.10,"c":["y",true],"d":{"e":1e+301}})");
  EXPECT_TRUE(json.Remove("b"));
  EXPECT_FALSE(json.Remove("b"));
  // The new value comes from inside the old one, so it is copied before the old tree is replaced.
  json = Json(json["c"]);
  EXPECT_EQ(json.Write(), R"(["y",true])");
  EXPECT_TRUE(Json(std::numeric_limits<double>::infinity()).IsNull());
}

TEST(JsonTest, AWrongKindIsLoggedAndLeftAlone) {
  LogCapture log;
  Json text("a"), array = Json::EmptyArray();
  text.Set("x", 1).Add(2);
  text.Edit("x").Set("y", 1);
  array.Set("x", 1).Set(0, 1);
  EXPECT_EQ(text.Write() + array.Write(), R"("a"[])");
  // The Edit("x").Set("y", 1) chain adds one error in all; the other four calls add one each.
  EXPECT_EQ(log.lines(LogLevel::Error).size(), 5u);
}

TEST(JsonTest, CopiesDoNotFollowEachOther) {
  Json first = Parsed(R"({"a":[1],"b":{"c":1}})");
  Json second = first;
  second.Edit("b").Set("c", 2);
  second.Edit("a").Add(2);
  // The object becomes a member of itself as it was before the call, so no cycle arises.
  first.Set("own", first);
  EXPECT_EQ(second.Write(), R"({"a":[1,2],"b":{"c":2}})");
  EXPECT_EQ(first.Write(), R"({"a":[1],"b":{"c":1},"own":{"a":[1],"b":{"c":1}}})");

  const Json taken = std::move(first);
  EXPECT_EQ(taken.size(), 3u);
  EXPECT_EQ(first["a"].size(), 0u);  // NOLINT: a moved value stays safe to ask
}

TEST(JsonTest, LargeObjectsFindTheirMembers) {
  Json json;
  for (int i = 0; i < 100; ++i) json.Set(ToText(i), i);
  for (int i = 0; i < 100; i += 2) EXPECT_TRUE(json.Remove(ToText(i)));
  for (int i = 0; i < 100; ++i) EXPECT_EQ(json[ToText(i)].Int(-1), i % 2 ? i : -1);
  // After the even keys, the odd ones up to 89 go too. Lookups and writing order must survive that
  // many removals, which leave only 91 to 99.
  for (int i = 1; i < 90; i += 2) json.Remove(ToText(i));
  json.Set("97", "x");
  EXPECT_EQ(json.Write(), R"({"91":91,"93":93,"95":95,"97":"x","99":99})");
}

TEST(JsonTest, ComparesContents) {
  EXPECT_EQ(Parsed(R"({"a":1,"b":[2]})"), Parsed(R"({"b":[2],"a":1})"));
  EXPECT_EQ(Json::EmptyObject(), Parsed("{}"));
  for (const char* other : {R"({"a":1})", R"({"a":1,"b":[3]})", R"({"a":1,"c":[2]})", "[1,2]"}) {
    EXPECT_NE(Parsed(R"({"a":1,"b":[2]})"), Parsed(other)) << other;
  }
  // The kind counts in a comparison, even where both values would read as the same number.
  EXPECT_NE(Json(1), Json("1"));
  EXPECT_NE(Json::EmptyObject(), Json::EmptyArray());
}

TEST(JsonTest, BrokenTextsStayReadable) {
  const Json json = Json().Set("a\xff", "\xC3");
  // Each broken byte is written as U+FFFD, so the output parses again although key and value were
  // not UTF-8.
  EXPECT_EQ(Parsed(json.Write()).Write(), "{\"a\uFFFD\":\"\uFFFD\"}");
}

// Builds a random tree. `levels` shrinks with each nesting, and at 0 only the first five cases can
// be drawn, so the recursion ends.
static Json Anything(StableRandom& random, int levels) {
  switch (random.Below(levels > 0 ? 7 : 5)) {
    case 0:
      return {};
    case 1:
      return random.Chance(0.5);
    case 2:
      return static_cast<int64_t>(random.Next());
    case 3:
      return static_cast<double>(random.Next()) / 1000;
    case 4: {
      std::string text;
      // About half of the characters are ASCII, control characters included; the others come from
      // below 0x11000, a range that also holds the surrogates.
      for (int i = random.Below(20); i > 0; --i) {
        AppendCodePoint(text,
                        static_cast<char32_t>(random.Below(random.Chance(0.5) ? 128 : 0x11000)));
      }
      return text;
    }
    case 5: {
      Json array = Json::EmptyArray();
      for (int i = random.Below(6); i > 0; --i) array.Add(Anything(random, levels - 1));
      return array;
    }
    default: {
      Json object = Json::EmptyObject();
      // Up to 29 members draw from 50 names, so some keys repeat and overwrite earlier values.
      for (int i = random.Below(30); i > 0; --i) {
        object.Set(ToText(random.Below(50)), Anything(random, levels - 1));
      }
      return object;
    }
  }
}

TEST(JsonTest, ReadsBackWhateverItWrites) {
  // The fixed seed makes a failing tree come up again on the next run.
  StableRandom random(3);
  for (int i = 0; i < 300; ++i) {
    const Json json = Anything(random, 4);
    const std::string text = json.Write();
    ASSERT_EQ(Parsed(text), json) << text;
    ASSERT_EQ(Parsed(text).Write(), text);
    ASSERT_EQ(Parsed(json.WritePretty()), json) << text;
  }
}

/*
 * Checks how typed getters read one JSON object: which kinds of value turn into each other, and
 * when the default comes back instead. The fixture holds the parsed object and a log capture, so a
 * test can tell a quiet default from one that is complained about. The other tests cover Unix
 * seconds against DateTime, and a struct that goes to JSON text and back through its described
 * fields.
 */
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "net/JsonDictionary.h"
#include "net/JsonSerializable.h"

#include <gtest/gtest.h>

class JsonDictionaryTest : public testing::Test {
 protected:
  // Whether the log names the key since the last question.
  bool Complains(const std::string& key) {
    const bool has = log_->Has("Error trying to get property " + key);
    // Destroys the old capture and begins a new one, so each complaint counts for one question
    // only.
    log_.emplace();
    return has;
  }

  std::optional<LogCapture> log_{std::in_place};
  const JsonDictionary json_{Json::Parse(R"({
    "text": "42", "number": 7, "fraction": 42.5, "whole": 5.0, "large": 3000000000,
    "TRUE": "TRUE", "one": "1", "yes": true, "null": null, "list": [1], "object": {"a": 1},
    "empty": "", "day": 86400})")
                                 .value()};
};

TEST_F(JsonDictionaryTest, ReadsNumbersAndTextsAsEachOther) {
  EXPECT_EQ(json_.getInt("text", 1), 42);
  EXPECT_EQ(json_.getInt("whole", 1), 5);
  EXPECT_EQ(json_.getInt("null", 1), 1);
  EXPECT_EQ(json_.getInt("absent", 1), 1);
  EXPECT_EQ(json_.getFloat("fraction"), 42.5f);
  EXPECT_EQ(json_.getDecimal("large"), Decimal(3000000000));
  EXPECT_EQ(json_.getString("number"), "7");
  EXPECT_EQ(json_.getString("yes"), "True");
  EXPECT_EQ(json_.getSafeString("null", "x") + json_.getSafeString("empty", "y"), "xy");
  EXPECT_TRUE(json_.getBool("TRUE") && json_.getBool("number") && json_.getBool("yes"));
  // 86400 seconds are one whole day after the start of 1970.
  EXPECT_EQ(ToText(json_.getEpochInUTC("day")), "1970-01-02T00:00:00Z");
  EXPECT_FALSE(Complains(""));
}

TEST_F(JsonDictionaryTest, GivesTheDefaultForWhatDoesNotFitAndSaysSo) {
  // 42.5 would lose its half as an int, whereas 5.0 above loses nothing and is read.
  EXPECT_EQ(json_.getInt("fraction", 1), 1);
  EXPECT_TRUE(Complains("fraction"));
  // 3000000000 is above 2147483647, the largest int; getDecimal takes the same value.
  EXPECT_EQ(json_.getInt("large", 1), 1);
  EXPECT_TRUE(Complains("large"));
  EXPECT_EQ(json_.getString("null", "x"), "x");
  EXPECT_TRUE(Complains("null"));
  // The text "1" is not true, though the number 7 and the text "TRUE" are.
  EXPECT_FALSE(json_.getBool("one"));
  EXPECT_TRUE(Complains("one"));
  EXPECT_EQ(json_.getDecimal("TRUE", 3), 3);
  EXPECT_TRUE(Complains("TRUE"));
}

TEST_F(JsonDictionaryTest, ReadsWhatIsInside) {
  EXPECT_EQ(json_.getJsonDictionary("object")->getInt("a"), 1);
  // A value of the wrong kind gives an empty dictionary, an absent one gives null.
  EXPECT_EQ(json_.getJsonDictionary("list")->ToString(), "{}");
  EXPECT_FALSE(json_.getJsonDictionary("absent"));
  EXPECT_EQ(json_.getList("list").size(), 1u);
  EXPECT_TRUE(json_.getList("object").IsNull());
  EXPECT_TRUE(json_.Contains("null"));
}

TEST(UnixTimeTest, KeepsFractions) {
  const DateTime time = JsonDictionary::ConvertToUTC(Decimal("1700000000.25"));
  // The quarter second survives as 250 ms; TotalSeconds then drops it.
  EXPECT_EQ(time.unixMilliseconds(), 1700000000250);
  EXPECT_EQ(JsonDictionary::TotalSeconds(time), 1700000000);
}

namespace {
struct Receipt : JsonSerializable<Receipt> {
  std::string id;
  Decimal price;
};
DESCRIBE_AS("TestReceipt", Receipt) {
  FIELDS(id, price);
}
}  // namespace

TEST(JsonSerializableTest, ReadsBackWhatItWrote) {
  Receipt receipt;
  receipt.id = "coins";
  receipt.price = Decimal("1.10");
  const Receipt read = Receipt::Deserialize(receipt.Serialize()).value();
  EXPECT_EQ(read.id, "coins");
  EXPECT_EQ(ToText(read.price), "1.10");
  EXPECT_FALSE(Receipt::Deserialize("{"));
}

/*
 * Fixes the exact behaviour of the text helpers: numbers to text and back, placeholders, letters
 * as readers count them, case, repair of UTF-8, splitting, and the codings for URLs and bytes.
 * Functions that undo each other are tested as pairs, and input that does not fit is expected to
 * be refused or left as it stands, depending on the function.
 */
#include "engine/data/Random.h"
#include "engine/data/Text.h"

#include <cmath>
#include <gtest/gtest.h>
#include <limits>

using Texts = std::vector<std::string>;

TEST(TextTest, WritesNumbersPlainly) {
  EXPECT_EQ(ToText(-5), "-5");
  EXPECT_EQ(ToText(std::numeric_limits<uint64_t>::max()), "18446744073709551615");
  // A byte is written as a number, not as the character "A".
  EXPECT_EQ(ToText(uint8_t{65}), "65");
  EXPECT_EQ(ToText(0.1), "0.1");
  EXPECT_EQ(ToText(0.1f), "0.1");
  EXPECT_EQ(ToText(100000.0), "100000");
  EXPECT_EQ(ToText(-0.0), "0");
  EXPECT_EQ(ToText(1e300), "1e+300");
  EXPECT_EQ(ToText(true), "True");
}

TEST(TextTest, ReadsBackEveryNumber) {
  // A fixed seed, so a number that fails comes up again.
  StableRandom random(1);
  for (int i = 0; i < 20000; ++i) {
    const uint64_t bits = random.Next();
    int64_t whole = 0;
    ASSERT_TRUE(FromText(ToText(static_cast<int64_t>(bits)), whole));
    ASSERT_EQ(whole, static_cast<int64_t>(bits));

    // The result stays below 2^964 and, unless zero, at or above 2^-1000, so it neither overflows
    // nor loses digits by being too small.
    const double number = std::ldexp(static_cast<double>(bits), random.FromTo(-1000, 900));
    double read = 0;
    ASSERT_TRUE(FromText(ToText(number), read));
    ASSERT_EQ(read, number);
    // Brings the 64 random bits into the range from 0 to 1.
    const auto small = static_cast<float>(std::ldexp(static_cast<double>(bits), -64));
    float readSmall = 0;
    ASSERT_TRUE(FromText(ToText(small), readSmall));
    ASSERT_EQ(readSmall, small);
  }
}

// Turns both outcomes into a text, so one comparison shows either the value read or "none" for a
// refusal.
template <class T>
std::string Read(std::string_view text) {
  T value{};
  return FromText(text, value) ? ToText(value) : "none";
}

TEST(TextTest, ReadsOnlyWhatFits) {
  EXPECT_EQ(Read<int>(" +42\n"), "42");
  EXPECT_EQ(Read<int>("-2147483648"), "-2147483648");
  EXPECT_EQ(Read<int>("2147483648"), "none");
  EXPECT_EQ(Read<uint8_t>("255"), "255");
  EXPECT_EQ(Read<uint8_t>("256"), "none");
  EXPECT_EQ(Read<unsigned>("-1"), "none");
  EXPECT_EQ(Read<uint64_t>("18446744073709551615"), "18446744073709551615");
  // The whole text must be a number: a sign alone, a second sign, leftovers, separators and
  // hexadecimal are refused.
  for (const char* text : {"", " ", "+", "+-5", "5x", "1.5", "1,000", "0x10"}) {
    EXPECT_EQ(Read<int>(text), "none") << text;
  }
  EXPECT_EQ(Read<double>("+.5"), "0.5");
  for (const char* text : {"1,5", "nan", "inf", "1e999", "1 2"}) {
    EXPECT_EQ(Read<double>(text), "none") << text;
  }
  for (const char* text : {"True", "true", " TRUE ", "1"}) {
    EXPECT_EQ(Read<bool>(text), "True") << text;
  }
  for (const char* text : {"False", "false", "0"}) EXPECT_EQ(Read<bool>(text), "False") << text;
  for (const char* text : {"", "yes", "2"}) EXPECT_EQ(Read<bool>(text), "none") << text;
}

TEST(TextTest, Formats) {
  EXPECT_EQ(Format("{} of {}", 3, "ten"), "3 of ten");
  EXPECT_EQ(Format("{1}: {0}{1}", 'a', 2.5), "2.5: a2.5");
  // Placeholders without a matching argument, and lone braces, stay in the text.
  EXPECT_EQ(Format("{} {} {2} {x} } {", 1), "1 {} {2} {x} } {");
  // Inserted text is not searched for placeholders again.
  EXPECT_EQ(Format("{}", "{}"), "{}");
}

TEST(TextTest, CountsWhatPlayersSee) {
  EXPECT_EQ(Letters("abc"), (Texts{"a", "b", "c"}));
  // Five code points make three letters, because an accent joins the letter before it.
  EXPECT_EQ(Letters("E\u0301te\u0301"), (Texts{"É", "t", "é"}));
  EXPECT_EQ(Letters("x\u0323\u0302y"), (Texts{"x\u0323\u0302", "y"}));  // has no composed form
  EXPECT_EQ(Letters("क्षत्रिय"), (Texts{"क्ष", "त्रि", "य"}));
  EXPECT_EQ(LetterCount("👨‍👩‍👧!"), 2u);
  EXPECT_EQ(LetterCount(""), 0u);
  EXPECT_EQ(LetterAt("señor", 2), "ñ");
  EXPECT_EQ(LetterAt("señor", 5), "");
  // Each byte that is not valid UTF-8 counts as a letter of its own.
  EXPECT_EQ(LetterCount("a\xff\xfe"), 3u);
}

TEST(TextTest, ChangesCaseBeyondAscii) {
  EXPECT_EQ(ToUpper("straße, été, жук, σ"), "STRAẞE, ÉTÉ, ЖУК, Σ");
  EXPECT_EQ(ToLower("ÀÑÖ ẞ Ж"), "àñö ß ж");
  EXPECT_EQ(StripAccents("Àñöé Ångström, ß"), "Anoe Angstrom, ß");
  EXPECT_TRUE(EqualsIgnoreCase("ÉTÉ", "été"));
  // Only case is ignored; accents still make a difference.
  EXPECT_FALSE(EqualsIgnoreCase("ete", "été"));
}

TEST(TextTest, RepairsBrokenBytes) {
  for (const std::string text : {"é", "a😀", ""}) {
    EXPECT_TRUE(IsUtf8(text)) << text;
    EXPECT_EQ(RepairUtf8(text), text);
  }
  EXPECT_FALSE(IsUtf8("\xC0\xAF"));      // longer than needed
  EXPECT_FALSE(IsUtf8("\xED\xA0\x80"));  // half of a pair
  EXPECT_EQ(RepairUtf8("a\xC3"), "a\uFFFD");
  // The two bytes of the unfinished character are replaced one by one, and the "z" after them
  // survives.
  EXPECT_EQ(RepairUtf8("\xE2\x82z"), "\uFFFD\uFFFDz");
}

TEST(TextTest, TakesApartAndJoins) {
  EXPECT_EQ(Trim(" \t a b\r\n"), "a b");
  EXPECT_EQ(Trim("  "), "");
  EXPECT_EQ(Split("a,,b,", ","), (Texts{"a", "", "b", ""}));
  EXPECT_EQ(Split("a,,b,", ",", EmptyParts::Drop), (Texts{"a", "b"}));
  // An empty text has one empty part, not none.
  EXPECT_EQ(Split("", ","), Texts{""});
  EXPECT_EQ(Split("a<>b", "<>"), (Texts{"a", "b"}));
  EXPECT_EQ(Join(std::vector<int>{1, 2, 3}, ", "), "1, 2, 3");
  EXPECT_EQ(Join(Texts{"", "a"}, "-"), "-a");
  // What was put in is not searched again, or this would never end.
  EXPECT_EQ(Replace("aaa", "a", "aa"), "aaaaaa");
  EXPECT_EQ(Replace("abc", "", "x"), "abc");
}

TEST(TextTest, EscapesForUrls) {
  EXPECT_EQ(EscapeUrl("a b&c=é/~"), "a%20b%26c%3D%C3%A9%2F~");
  EXPECT_EQ(UnescapeUrl("a%20b%26c%3D%C3%A9%2f~"), "a b&c=é/~");
  // A percent sign without two hex digits after it stays as it is.
  EXPECT_EQ(UnescapeUrl("100%, %zz %4"), "100%, %zz %4");
}

TEST(TextTest, CodesBytes) {
  // One to three bytes cover each length of padding: "f" ends in two signs, "fo" in one, "foo" in
  // none.
  const struct {
    std::string bytes, hex, base64;
  } cases[] = {{"", "", ""},
               {"f", "66", "Zg=="},
               {"fo", "666f", "Zm8="},
               {"foo", "666f6f", "Zm9v"},
               {std::string("\0\xff\xfe", 3), "00fffe", "AP/+"}};
  for (const auto& [bytes, hex, base64] : cases) {
    EXPECT_EQ(ToHex(bytes), hex);
    EXPECT_EQ(FromHex(hex), bytes);
    EXPECT_EQ(ToBase64(bytes), base64);
    EXPECT_EQ(FromBase64(base64), bytes);
  }
  for (const char* bad : {"6", "6g"}) EXPECT_EQ(FromHex(bad), std::nullopt) << bad;
  // Refused are missing, early or excess padding, data after padding, spaces and characters
  // outside the alphabet.
  for (const char* bad : {"Zg", "Zg=a", "Z===", "====", "Zm 9", "Zm9*"}) {
    EXPECT_EQ(FromBase64(bad), std::nullopt) << bad;
  }
}

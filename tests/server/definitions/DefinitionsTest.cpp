/*
 * Looks words up in the server's dictionary over HTTP. The first test uses the content in
 * SERVER_CONTENT, the second a small file of its own in the test folder, with word, category and
 * text separated by tabs.
 */
#include "tests/server/ServerTest.h"

#include <gmock/gmock.h>

using DefinitionsTest = ServerTest;

TEST_F(DefinitionsTest, DefinesWordsAndTheirForms) {
  Start(SERVER_CONTENT);
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"apple", "Noun", "fruit"},   {"APPLES", "Noun", "fruit"},      {"ran", "Verb", "faster"},
      {"jumped", "Verb", "ground"}, {"happiest", "Adjective", "joy"}, {"children", "Noun", "young"},
      {"cities", "Noun", "large"},  {"she", "Pronoun", "woman"},      {"kites", "Noun", "toy"},
      {"dies", "Verb", "living"},   {"tidier", "Adjective", "place"}, {"planed", "Verb", "plane"}};
  for (const auto& [word, category, part] : cases) {
    const Json found = AskJson("GET", std::string("/api/word/definitions/") + word + "?");
    // The lookup repeats the word as it was asked for, so "APPLES" stays in capitals though its
    // entry is found.
    EXPECT_EQ(found["definition"]["lookup"].Text(), word);
    EXPECT_EQ(found["definition"]["lexical_category"].Text(), category) << word;
    EXPECT_THAT(found["definition"]["definition"].Text(), testing::HasSubstr(part)) << word;
  }
  // %09 is a tab, so the third case looks like the start of a dictionary line and still must not
  // match. An answer that is no JSON counts as a failure too.
  for (const char* unknown : {"xqzt", "rape", "apple%09Noun", "%0A", "..%2f..%2fetc"}) {
    const HttpAnswer answer = Ask("GET", std::string("/api/word/definitions/") + unknown);
    EXPECT_FALSE(Json::Parse(answer.body).value_or(Json())["success"].Bool()) << unknown;
  }
}

TEST_F(DefinitionsTest, ReadsTheDictionaryOnce) {
  const std::string file = folder_ + "/content/definitions.txt";
  Files::Write(file, "zebra\tNoun\tstriped\nants\tNoun\tsmall\n");
  EXPECT_TRUE(AskJson("GET", "/api/word/definitions/zebra")["success"].Bool());
  Files::Remove(file);
  // Asks for a word not looked up before, so the answer must come from the whole dictionary in
  // memory and not from a remembered reply.
  EXPECT_EQ(AskJson("GET", "/api/word/definitions/ants")["definition"]["definition"].Text(),
            "small");
}

#pragma once
// Lists of words as the Word IQ takes them from levels, stores them and sends them: in upper case,
// like the words that the board reports.

#include <string>
#include <vector>

class GameLevel;
class Json;

struct WordLists {
  using Words = std::vector<std::string>;

  static Words Answers(const GameLevel& level);  // without their stars
  static Words AnswersAndExtraWords(const GameLevel& level);
  static Json ToJson(const Words& words);
  static Words FromJson(const Json& list);  // what is no text is left out

  static void MergeLists(Words& existingList, const Words& wordsToAdd);  // those that it lacks
  static void RemoveWordsFromList(Words& existingList, const Words& wordsToRemove);
};

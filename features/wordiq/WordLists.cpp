/*
 * Turns a level's answers, given as text joined by bars, into lists of upper-case words, and
 * converts, merges and thins such lists. Reading a level and reading JSON both raise the case, so
 * the exact comparisons in merging and removing can match words from either source.
 */
#include "features/wordiq/WordLists.h"

#include "engine/data/Json.h"
#include "words/board/WordRegion.h"
#include "words/levels/GameLevel.h"
#include "words/levels/Lists.h"

using Words = WordLists::Words;

// Empty parts are dropped, so a level without extra words, whose joined text then ends in a bar,
// adds no blank word.
static Words Plain(std::string_view joined) {
  Words words = Split(ToUpper(joined), "|", EmptyParts::Drop);
  for (std::string& word : words) word = WordRegion::ScrubStar(word);
  return words;
}

Words WordLists::Answers(const GameLevel& level) {
  return Plain(level.answers);
}

Words WordLists::AnswersAndExtraWords(const GameLevel& level) {
  return Plain(level.answers + "|" + level.extraWords);
}

Json WordLists::ToJson(const Words& words) {
  return JsonList(words);
}

Words WordLists::FromJson(const Json& list) {
  Words words;
  for (const Json& word : list)
    if (word.kind() == Json::Kind::Text) words.push_back(ToUpper(word.Text()));
  return words;
}

void WordLists::MergeLists(Words& existingList, const Words& wordsToAdd) {
  for (const std::string& word : wordsToAdd)
    if (!Holds(existingList, word)) existingList.push_back(word);
}

// Erases one match for each mention, so a word held twice stays once.
void WordLists::RemoveWordsFromList(Words& existingList, const Words& wordsToRemove) {
  for (const std::string& word : wordsToRemove)
    if (const auto found = std::ranges::find(existingList, word); found != existingList.end())
      existingList.erase(found);
}

#include "words/flow/LevelCounters.h"

#include "app/player/GameInPlay.h"
#include "engine/data/Text.h"

static const GameInPlay kept("level_tracking", GameInPlay::In::kOneLanguage);

// The order in which they are stored. Until 1.0.0 there may be only the first ones.
template <class Counters, class Visit>
static void ForEach(Counters& c, Visit visit) {
  visit(c.hintsUsed);
  visit(c.extraWordsFound);
  visit(c.wordsCompleted);
  visit(c.shufflesUsed);
  visit(c.freeHintUsed);
  visit(c.pickerHintsUsed);
  visit(c.megarHintsUsed);
  visit(c.trialHintsUsed);
  visit(c.struggleHintsUsed);
  visit(c.struggleHintProvided);
}

static std::string Write(bool flag) {
  return flag ? "True" : "False";
}
static std::string Write(const auto& value) {
  return ToText(value);
}

static void Read(const std::string& text, bool& flag) {
  flag = ToLower(text) == "true";
}
static void Read(const std::string& text, int& number) {
  if (int read; FromText(text, read)) number = read;
}
static void Read(const std::string& text, std::string& value) {
  value = text;
}

void LevelCounters::Save() const {
  Json texts = Json::EmptyArray();
  ForEach(*this, [&](const auto& counter) { texts.Add(Write(counter)); });
  kept.Keep(texts.Write());
}

LevelCounters LevelCounters::Load() {
  LevelCounters counters;
  const Json texts = kept.Read();
  if (texts.size() < 4) return counters;
  size_t next = 0;
  ForEach(counters, [&](auto& counter) {
    if (next < texts.size()) Read(texts[next++].Text(), counter);
  });
  return counters;
}

void LevelCounters::Clear() {
  kept.End();
}

std::string LevelCounters::Key() {
  return kept.Key();
}

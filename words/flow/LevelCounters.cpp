#include "words/flow/LevelCounters.h"

#include "app/player/KeystashX.h"
#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"
#include "engine/data/Text.h"

static constexpr std::string_view kKey = "level_tracking";

// The order in which they are stored. Older versions stored only the first ones.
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
template <class T>
static std::string Write(const T& value) {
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
  std::vector<std::string> texts;
  ForEach(*this, [&](const auto& counter) { texts.push_back(Write(counter)); });
  CryptoKeystashX::SetStringArray(kKey, texts);
  PrefsSerializationManager::SaveKeystash();
}

LevelCounters LevelCounters::Load() {
  LevelCounters counters;
  const std::vector<std::string> texts = CryptoKeystashX::GetStringArray(kKey);
  if (texts.size() < 4) return counters;
  size_t next = 0;
  ForEach(counters, [&](auto& counter) {
    if (next < texts.size()) Read(texts[next++], counter);
  });
  return counters;
}

void LevelCounters::Clear() {
  Prefs::DeleteKey(kKey);
}

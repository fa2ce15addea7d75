/*
 * Stores the counters as a JSON list of texts without names, so a counter is known only by its
 * place. Save and Load both walk through ForEach, which keeps the places equal, and KeptCounters
 * picks the store by what is being played.
 */
#include "words/flow/LevelCounters.h"

#include "app/behavior/BehaviorHooks.h"
#include "app/player/GameInPlay.h"
#include "engine/data/Text.h"
#include "words/levels/LevelHooks.h"

// The normal level waits while those of category packs are played, and they while that is.
static GameInPlay KeptCounters() {
  // Pack 3 gives "catpak_tracking_3", so each pack counts for itself.
  if (BehaviorHooks::Get().playingCategoryPack())
    return GameInPlay(Concat("catpak_tracking_", LevelHooks::Get().categoryPacks()->current()));
  return GameInPlay("level_tracking", GameInPlay::In::kOneLanguage);
}

// The order in which they are stored. There may be only the first ones.
template <class Counters, class Visit>
static void ForEach(Counters& c, Visit visit) {
  // A new counter belongs at the end. Put in between, it would shift the later ones, and lists
  // already stored would be read into the wrong fields.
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
  // A text that is no number leaves the counter at its start value.
  if (int read; FromText(text, read)) number = read;
}
static void Read(const std::string& text, std::string& value) {
  value = text;
}

void LevelCounters::Save() const {
  Json texts = Json::EmptyArray();
  ForEach(*this, [&](const auto& counter) { texts.Add(Write(counter)); });
  KeptCounters().Keep(texts.Write());
}

LevelCounters LevelCounters::Load() {
  LevelCounters counters;
  const Json texts = KeptCounters().Read();
  // Fewer than four texts count as nothing stored. A list of six fills the fields up to
  // pickerHintsUsed and leaves the rest at their start.
  if (texts.size() < 4) return counters;
  size_t next = 0;
  ForEach(counters, [&](auto& counter) {
    if (next < texts.size()) Read(texts[next++].Text(), counter);
  });
  return counters;
}

void LevelCounters::Clear() {
  KeptCounters().End();
}

std::string LevelCounters::Key() {
  return PlayerHooks::Get().playingDailyChallenge() ? "" : KeptCounters().Key();
}

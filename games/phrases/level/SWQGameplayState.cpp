/*
 * Builds the slots of a phrase, changes them as letters are revealed, typed or cleared, and turns
 * the state into JSON and back. Three sequences of equal length describe the slots: state, shown
 * character and right character, so one index serves them together. Keys are compared with a
 * normalized copy of the right characters, while revealed slots show the originals. Writing and
 * reading share the field list in ForEachSaved; optional values are handled apart from it.
 */
#include "games/phrases/level/SWQGameplayState.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/data/Log.h"
#include "games/phrases/level/SWQEcon.h"

#include <algorithm>

using enum SWQLetterSlotState;

// Spaces get no slot: "GO ON" has four, for G, O, O and N.
static std::u32string SlotsOf(const SWQLevelObject& level) {
  return Phrases::Letters(Replace(level.phrase, " ", ""));
}

SWQGameplayState SWQGameplayState::Of(const SWQLevelObject& level, int index, int tokens) {
  SWQGameplayState state;
  state.trackingLevel = MetaGame().PlayerLevel();
  state.levelData = level;
  state.levelIndex = index;
  state.tokensRemaining = tokens;
  state.phraseSlotCorrectValue = SlotsOf(level);
  for (const char32_t c : state.phraseSlotCorrectValue) {
    // What is no letter starts confirmed, so nobody has to buy or type it. "IT'S" starts as Blank,
    // Blank, Confirmed, Blank.
    const bool hidden = Phrases::IsLetter(c);
    state.phraseSlotState.push_back(hidden ? Blank : Confirmed);
    state.phraseSlotDisplayValue += hidden ? U' ' : c;
  }
  state.chestType = SWQEcon::Get().GetChestType();
  return state;
}

// Compares slots rather than ids, so a phrase whose spacing alone has changed is still found.
// False means that neither the list nor the saved text fits the saved slots.
bool SWQGameplayState::FindAgain(const std::vector<SWQLevelObject>& list) {
  // A newer list may have it at another place.
  const auto found = std::ranges::find(list, phraseSlotCorrectValue, SlotsOf);
  if (found != list.end()) {
    levelData = *found;
    levelIndex = static_cast<int>(found - list.begin());
    return true;
  }
  if (SlotsOf(levelData) == phraseSlotCorrectValue) return true;
  // Slots and level data disagree here, so the entry at the saved index, if there is one, replaces
  // the level data. The slots stay as they are.
  if (levelIndex >= 0 && levelIndex < std::ssize(list)) levelData = list[levelIndex];
  Log::Error(Format("Mismach Loading Saved Level: {0} didn't match level data: {1}",
                    Phrases::Text(phraseSlotCorrectValue), Phrases::Text(SlotsOf(levelData))));
  return false;
}

// ---- letters ----

std::u32string SWQGameplayState::RemoveDiacritics(std::u32string_view s) {
  return Phrases::Letters(StripAccents(Phrases::Text(s)));
}

std::u32string SWQGameplayState::ReplaceSpecialCharacters(std::u32string s) {
  // ẞ is a letter of its own, without an accent to strip. One S, not two, keeps one character for
  // each slot.
  std::ranges::replace(s, U'ẞ', U'S');
  return s;
}

static std::u32string Normalized(std::u32string_view s) {
  return SWQGameplayState::ReplaceSpecialCharacters(SWQGameplayState::RemoveDiacritics(s));
}

const std::u32string& SWQGameplayState::phraseSlotCorrectValueNormalized() const {
  std::u32string& kept = _phraseSlotCorrectValueNormalizedNotSerialized;
  // Built on first use and not reset here, so phraseSlotCorrectValue must be in place before the
  // first call.
  if (kept.empty()) {
    kept = Normalized(phraseSlotCorrectValue);
    Log::Info(Format("normalized: {0}", Phrases::Text(kept)));
  }
  return kept;
}

bool SWQGameplayState::Holds(char32_t key) const {
  return phraseSlotCorrectValueNormalized().find(key) != std::u32string::npos;
}

bool SWQGameplayState::IsCurrentDisplayCorrectAnswer() const {
  // Both sides lose their accents, since a typed E has to match É. A blank slot holds a space, so
  // an unfinished phrase does not match.
  return Normalized(phraseSlotDisplayValue) == phraseSlotCorrectValueNormalized();
}

// ---- slots ----

void SWQGameplayState::Confirm(size_t slot) {
  phraseSlotState[slot] = Confirmed;
  phraseSlotDisplayValue[slot] = phraseSlotCorrectValue[slot];
}

// Expects a normalized key and returns an empty list when the phrase lacks it. For ÉTÉ, E gives
// slots 0 and 2, and Confirm shows É in both.
std::vector<int> SWQGameplayState::Reveal(char32_t key) {
  std::vector<int> slots;
  for (int slot = 0; slot < std::ssize(phraseSlotState); ++slot) {
    if (phraseSlotCorrectValueNormalized()[slot] != key) continue;
    Confirm(slot);
    slots.push_back(slot);
  }
  return slots;
}

void SWQGameplayState::RevealAll() {
  for (size_t slot = 0; slot < phraseSlotState.size(); ++slot) Confirm(slot);
}

void SWQGameplayState::Type(int slot, char32_t key) {
  phraseSlotState[slot] = Unconfirmed;
  phraseSlotDisplayValue[slot] = key;
}

void SWQGameplayState::Clear(int slot) {
  phraseSlotState[slot] = Blank;
  phraseSlotDisplayValue[slot] = U' ';
}

int SWQGameplayState::First(SWQLetterSlotState state) const {
  const auto found = std::ranges::find(phraseSlotState, state);
  return found == phraseSlotState.end() ? -1 : static_cast<int>(found - phraseSlotState.begin());
}

int SWQGameplayState::Last(SWQLetterSlotState state) const {
  int slot = static_cast<int>(phraseSlotState.size()) - 1;
  while (slot >= 0 && phraseSlotState[slot] != state) --slot;
  return slot;
}

bool SWQGameplayState::AllConfirmed() const {
  return First(Blank) < 0 && First(Unconfirmed) < 0;
}

int SWQGameplayState::LevelCoins() const {
  // Once the level is won, the kept amount counts, so a later change of the reward does not alter
  // it.
  return wonCoins.value_or(SWQEcon::Get().BaseLevelCompletionReward());
}

// ---- the saved form ----

// Its keys, in their order.
template <class S, class Visit>
static void ForEachSaved(S& state, Visit visit) {
  // Deserialize refuses a save that lacks one of these keys, so a new key here would shut out
  // older saves. A value that may be absent belongs in Serialize and Deserialize by hand.
  visit("lvlI", state.levelIndex);
  visit("rmvUs", state.removesUsed);
  visit("lettPwpRmvd", state.lettersPowerupRemoved);
  visit("stEarn", state.starsEarned);
  visit("hntUsd", state.hintsUsed);
  visit("tknRem", state.tokensRemaining);
  visit("evntRwd", state.eventReward);
  visit("rtyAtt", state.retryAttempts);
  visit("tknTrns", state.tokenTransactionsMade);
  visit("gmTrns", state.gemTransactionsMade);
  visit("lttPrch", state.lettersPurchased);
  visit("tutChar", state.currentTutorialLetter);
  visit("lvl", state.trackingLevel);
  visit("cnsPurch", state.consonantsPurchased);
  visit("vwlPurch", state.vowelsPurchased);
  visit("phrsSS", state.phraseSlotState);
  visit("phrsSDV", state.phraseSlotDisplayValue);
}

namespace {

Json Write(int number) {
  return number;
}
Json Write(const Json& list) {
  return list;
}
Json Write(char32_t letter) {
  return Phrases::Text(letter);
}
Json Write(SWQLetterSlotState state) {
  return static_cast<int>(state);
}
// Takes vectors and strings alike: U"AB" becomes ["A","B"]. Json is kept out so that it goes
// through its own overload.
template <std::ranges::sized_range List>
requires(!std::same_as<List, Json>) Json Write(const List& list) {
  Json array = Json::EmptyArray();
  for (const auto item : list) array.Add(Write(item));
  return array;
}

bool Read(const Json& saved, int& number) {
  return FromText(saved.Text(), number);
}
bool Read(const Json& saved, Json& list) {
  if (saved.IsArray()) list = saved;
  return true;
}
// A save may hold a small ß among its capitals.
std::u32string Capitals(const Json& saved) {
  return Phrases::Letters(ToUpper(saved.Text()));
}
bool Read(const Json& saved, char32_t& letter) {
  const std::u32string letters = Capitals(saved);
  if (letters.size() == 1) letter = letters[0];
  return letters.size() == 1;
}
bool Read(const Json& saved, SWQLetterSlotState& state) {
  // -1 lies outside the enum, so a value that is no number fails the range check, which relies on
  // Blank being first and Unconfirmed last.
  state = static_cast<SWQLetterSlotState>(saved.Int(-1));
  return state >= Blank && state <= Unconfirmed;
}
template <std::ranges::sized_range List>
requires(!std::same_as<List, Json>) bool Read(const Json& saved, List& list) {
  return std::ranges::all_of(saved, [&list](const Json& item) {
    // A failure leaves the list half filled, which does not matter, as Deserialize then drops the
    // whole state.
    list.push_back({});
    return Read(item, list.back());
  });
}

}  // namespace

std::string SWQGameplayState::Serialize() const {
  Json saved;
  ForEachSaved(*this, [&](const char* key, const auto& value) { saved.Set(key, Write(value)); });
  saved.Set("phrSCV", Phrases::Text(phraseSlotCorrectValue));
  // A save may lack any of these.
  if (!levelData.phrase.empty())
    saved.Set("id", levelData.id).Set("phrase", levelData.phrase).Set("clue", levelData.clue);
  if (chestType != ChestType::Wooden) saved.Set("chest", static_cast<int>(chestType));
  if (countedByEvents) saved.Set("counted", true);
  if (judgedWrong) saved.Set("wrong", true);
  if (wonCoins) saved.Set("won", *wonCoins);
  // The presence of the key tells that the chest was collected, and its value with which
  // multiplier.
  if (hasCollectedChest) saved.Set("paid", rewardMultiplier);
  return saved.Write();
}

bool SWQGameplayState::Deserialize(std::string_view dataString, SWQGameplayState& stateToLoad) {
  Json saved = Json::Parse(dataString).value_or(Json());
  if (!saved.IsObject()) saved = Json::Parse(saved.Text()).value_or(Json());
  if (!saved.IsObject()) {
    Log::Error("null loaded data");
    return false;
  }
  SWQGameplayState state;
  bool whole = true;
  ForEachSaved(state, [&](const char* key, auto& value) {
    whole = whole && saved.Has(key) && Read(saved[key], value);
  });
  state.phraseSlotCorrectValue = Capitals(saved["phrSCV"]);
  if (!whole || !state.SlotsAgree()) return false;

  state.levelData = {.id = saved["id"].Text(),
                     .levelIndex = state.levelIndex,
                     .phrase = ToUpper(saved["phrase"].Text()),
                     .clue = saved["clue"].Text()};
  state.chestType = static_cast<SWQChestType>(std::clamp(saved["chest"].Int(), 0, 2));
  state.countedByEvents = saved["counted"].Bool();
  state.judgedWrong = saved["wrong"].Bool();
  // wonCoins is still empty here, so LevelCoins gives the current reward as the fallback.
  if (saved.Has("won")) state.wonCoins = saved["won"].Int(state.LevelCoins());
  state.hasCollectedChest = saved.Has("paid");
  state.rewardMultiplier = saved["paid"].Int(1);
  stateToLoad = std::move(state);
  return true;
}

bool SWQGameplayState::SlotsAgree() const {
  // Other methods use one index on all three without a bounds check, so unequal lengths must not
  // get in. An empty phrase is refused too, for AllConfirmed would take it as solved.
  const size_t slots = phraseSlotCorrectValue.size();
  return slots > 0 && phraseSlotState.size() == slots && phraseSlotDisplayValue.size() == slots;
}

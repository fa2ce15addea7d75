#pragma once
// One phrase in play: its slots, what was bought and typed, the tokens left, and its chest. The
// controller changes it, the screen shows it, and it is saved as one JSON text.

#include "engine/data/Json.h"
#include "games/phrases/level/Phrases.h"

#include <optional>
#include <vector>

enum class SWQLetterSlotState { Blank, Confirmed, Unconfirmed };  // Unconfirmed: typed, not judged

class SWQGameplayState {
 public:
  SWQLevelObject levelData;
  int levelIndex = 0;
  int removesUsed = 0;
  std::u32string lettersPowerupRemoved;
  int starsEarned = 0;
  int hintsUsed = 0;
  int tokensRemaining = 0;
  int eventReward = 0;  // stars
  int retryAttempts = 0;
  // The latter: each help in a daily phrase, by the id of its payment (Paid.h), or "" when free.
  Json tokenTransactionsMade = Json::EmptyArray(), gemTransactionsMade = Json::EmptyArray();
  std::u32string lettersPurchased;
  char32_t currentTutorialLetter = U' ';
  int trackingLevel = 0;
  Json associatedEvents = Json::EmptyObject();  // not saved
  int consonantsPurchased = 0, vowelsPurchased = 0;

  // One entry each for every character of the phrase but its spaces.
  std::vector<SWQLetterSlotState> phraseSlotState;
  std::u32string phraseSlotDisplayValue, phraseSlotCorrectValue;

  // A solved level stays saved until it has paid, so these are saved too.
  SWQChestType chestType = ChestType::Wooden;
  int rewardMultiplier = 1;
  bool hasCollectedChest = false;
  bool countedByEvents = false;
  bool judgedWrong = false;  // until a video gives another guess
  // Since it is won: what it brings beside its tokens. Its chest is among the Winnings, until it
  // has paid.
  std::optional<int> wonCoins;

  // A new level: letters are blank, all else shows.
  static SWQGameplayState Of(const SWQLevelObject& level, int index, int tokens);
  // Takes the saved phrase from the list, wherever it stands there now. One that the list has no
  // more stays as it is saved.
  bool FindAgain(const std::vector<SWQLevelObject>& list);

  std::string Serialize() const;
  // Takes the object, or its text as a JSON string. A failure leaves the state as it was.
  static bool Deserialize(std::string_view dataString, SWQGameplayState& stateToLoad);

  // As the keyboard has them: É is E, and ẞ is S.
  const std::u32string& phraseSlotCorrectValueNormalized() const;
  static std::u32string RemoveDiacritics(std::u32string_view s);
  static std::u32string ReplaceSpecialCharacters(std::u32string s);
  bool Holds(char32_t key) const;

  std::vector<int> Reveal(char32_t key);  // the slots that have that letter
  void RevealAll();
  void Type(int slot, char32_t key);
  void Clear(int slot);
  int First(SWQLetterSlotState state) const;  // -1: none
  int Last(SWQLetterSlotState state) const;

  // Nothing calls this yet.
  std::string GetCurrentDisplayString() const { return Phrases::Text(phraseSlotDisplayValue); }
  bool IsCurrentDisplayCorrectAnswer() const;  // accents aside
  bool AllConfirmed() const;

  int LevelCoins() const;
  int GetTotalCoinReward() const { return LevelCoins() + tokensRemaining * rewardMultiplier; }
  int GetTotalStarReward() const { return eventReward + starsEarned * rewardMultiplier; }

 private:
  void Confirm(size_t slot);
  bool SlotsAgree() const;

  mutable std::u32string _phraseSlotCorrectValueNormalizedNotSerialized;
};

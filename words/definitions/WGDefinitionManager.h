#pragma once
// Tells what a word means: asks the game server once for each word, and keeps all answers in a file
// for ever after. The board calls it when the player taps a word already found.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "engine/data/Json.h"

#include <map>
#include <string>
#include <string_view>

class DisplayWordDefinition;

class WGDefinitionManager : public KestrelSingletonSelfGenerating<WGDefinitionManager> {
 public:
  using Definitions = std::map<std::string, Json, std::less<>>;
  using OnAnswer = Callback<void(const Json& answer)>;

  static bool Offered();                        // only English words have definitions
  static bool Explains(std::string_view word);  // in capitals; not rude or too rare ones
  // Opens the flyout for a word that is explained, but not while another is being asked for.
  void displayDefinition(const std::string& word, bool flyout = false);
  const Definitions& getStoredWords();                              // by word, in upper case
  void StopWaitingForRequest() { currentlyRequestedWord.clear(); }  // the flyout was closed
  // Only asks; nothing is kept.
  void RequestWordVaidator(std::string_view word, OnAnswer callback, OnAnswer failure);

  static bool hasSeenDefFtux();
  static void SetHasSeenDefFtux(bool seen);
  void OnValidWordSubmitted(const std::string& word, bool isExtra);

  void OnCreated() override;

 private:
  void Ask(const std::string& word);
  void StoreNewDef(const std::string& word, const Json& answer);
  void StoreWord(const std::string& word, const Json& definition);
  void OnRequestFailure(const std::string& word);
  void OnSceneLoaded(SceneType type);
  static std::string FilePath();

  Definitions storedWords;
  bool loaded_ = false;
  std::string currentlyRequestedWord;  // empty when none is
  Ref<DisplayWordDefinition> flyout_;
};

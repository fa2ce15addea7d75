/*
 * Looks up what words mean, first among the stored definitions and then on the server.
 * displayDefinition opens a card, either filled at once or loading while Ask sends the request.
 * StoreNewDef and OnRequestFailure take the reply, and touch the card only if its word is still
 * the one in currentlyRequestedWord. New definitions go into the map and the file together. Apart
 * from this, the manager listens to the board to introduce the feature once.
 */
#include "words/definitions/WGDefinitionManager.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "engine/data/Files.h"
#include "net/downloads/ImageRequest.h"
#include "ui/windows/DisplayWordDefinition.h"
#include "words/board/WordRegion.h"
#include "words/definitions/WGServerController.h"
#include "words/extra/ExtraWord.h"
#include "words/levels/Vocabulary.h"
#include "words/levels/WordLevelEcon.h"

#include <algorithm>

static constexpr std::string_view kSeenKey = "defFtuxSeen";

// Leaving the card while it loads clears the awaited word. The next unknown word can then be asked
// for, and the late answer is stored without being shown.
static const Step closed(kWordGames, DisplayWordDefinition::LeftWhileLoading(), 0, [] {
  if (WGDefinitionManager::InstanceExists())
    WGDefinitionManager::Instance()->StopWaitingForRequest();
});

void WGDefinitionManager::OnCreated() {
  if (SceneDictator* const scenes = SceneDictator::Instance())
    scenes->OnSceneLoaded.Add(this, &WGDefinitionManager::OnSceneLoaded);
}

// ---- showing one ----

bool WGDefinitionManager::Offered() {
  return MetaGame().GetCurrentLanguage() == "en";
}

bool WGDefinitionManager::Explains(std::string_view word) {
  return Vocabulary::Of(MetaGame().GetCurrentLanguage()).Explains(word);
}

void WGDefinitionManager::displayDefinition(const std::string& word, bool) {
  if (!Explains(word)) return;
  const Definitions& known = getStoredWords();
  const auto found = known.find(word);
  // A stored word opens even while another is awaited; only a word that needs a request of its own
  // has to wait.
  if (found == known.end() && !currentlyRequestedWord.empty()) return;

  auto* const card = MetaGame().ShowPanelryFlyOut<DisplayWordDefinition>();
  if (!card) return;
  if (found != known.end()) {
    card->Init(found->second);
  } else {
    card->OpenButLoad(word);
    // The card must be set before Ask: without a server the failure comes back within that call,
    // and OnRequestFailure needs the card to report it.
    flyout_ = card;
    Ask(word);
  }
  const Deeds::TimePasses readingIsNoDeed;
  PlayerProperties& player = *App::Player()->properties;
  // Counts each card opened, also one that is still loading or whose request fails later.
  ++player.LifetimeDefinitionsViewed;
  player.Save(true);
}

// ---- asking the server ----

// Answers may come late, when another word is awaited or none: they are kept, but not shown.
void WGDefinitionManager::Ask(const std::string& word) {
  // Set before the request goes out, since a failure may arrive at once and is ignored for any
  // word but this one.
  currentlyRequestedWord = word;
  const OnAnswer answered(this, [this, word](const Json& answer) { StoreNewDef(word, answer); });
  const OnAnswer failed(this, [this, word](const Json&) { OnRequestFailure(word); });
  RequestWordVaidator(word, answered, failed);
}

void WGDefinitionManager::RequestWordVaidator(std::string_view word, OnAnswer callback,
                                              OnAnswer failure) {
  if (auto* const server = WGServerController::Instance())
    server->GetWordDefinition(word, std::move(callback), std::move(failure));
  else
    failure({});
}

void WGDefinitionManager::StoreNewDef(const std::string& word, const Json& answer) {
  Json definition = answer["definition"];
  // An answer without a definition object stores nothing, so the word can be asked for again
  // later.
  if (!definition.IsObject()) return OnRequestFailure(word);
  // For a plural or the like, the server may answer with the basic form.
  const std::string basic = ToUpper(definition["lookup"].Text(word));
  // If CATS is answered with the lookup "cat", the definition is stored under both CAT and CATS,
  // each with the lookup CAT. Without a lookup the word itself is used, and the second StoreWord
  // finds it already there.
  definition.Set("lookup", basic);
  StoreWord(basic, definition);
  StoreWord(ToUpper(word), definition);
  if (word != currentlyRequestedWord) return;
  StopWaitingForRequest();
  if (flyout_) flyout_->Init(definition);
}

void WGDefinitionManager::OnRequestFailure(const std::string& word) {
  if (word != currentlyRequestedWord) return;
  StopWaitingForRequest();
  if (flyout_) flyout_->OnFailure();
}

// ---- the file: an empty line, then a line "WORD:{...}" for each word ----

std::string WGDefinitionManager::FilePath() {
  return ImageRequest::StoragePath() + "/Definitions.def";
}

const WGDefinitionManager::Definitions& WGDefinitionManager::getStoredWords() {
  // The flag is set on the first call even if the file is missing, so the file is read once at
  // most.
  if (std::exchange(loaded_, true)) return storedWords;
  for (const std::string_view line : Split(Files::Read(FilePath()).value_or(""), "\n")) {
    // Only the first colon separates the word from its definition; those inside the JSON stay
    // untouched.
    const size_t colon = line.find(':');
    if (colon == line.npos) continue;  // the first line, or half a one after a crash
    const auto definition = Json::Parse(line.substr(colon + 1));
    if (definition && definition->IsObject())
      storedWords.emplace(line.substr(0, colon), *definition);
  }
  return storedWords;
}

void WGDefinitionManager::StoreWord(const std::string& word, const Json& definition) {
  // A colon would cut the word short on reading, and a control character such as a line break
  // would split the entry. The cast keeps bytes above 127, as in accented letters, from counting
  // as negative.
  const auto breaksTheLine = [](char c) { return c == ':' || static_cast<unsigned char>(c) < ' '; };
  if (word.empty() || std::any_of(word.begin(), word.end(), breaksTheLine)) return;
  // Loads the file first, so that a word already in it is not appended a second time.
  getStoredWords();
  if (!storedWords.emplace(word, definition).second) return;
  // If the folder cannot be made, the definition still serves from memory until the game ends.
  if (Files::MakeFolder(ImageRequest::StoragePath()))
    Files::Append(FilePath(), Concat("\n", word, ":", definition.Write()));
}

// ---- that there are definitions at all ----

bool WGDefinitionManager::hasSeenDefFtux() {
  return CKeystash::GetBool(kSeenKey);
}

void WGDefinitionManager::SetHasSeenDefFtux(bool seen) {
  CKeystash::SetBool(kSeenKey, seen);
}

void WGDefinitionManager::OnSceneLoaded(SceneType type) {
  WordRegion* const board = WordRegion::instance();
  if (type == SceneType::Game && board && !hasSeenDefFtux())
    board->addOnValidWordSubmittedAction(this, &WGDefinitionManager::OnValidWordSubmitted);
}

void WGDefinitionManager::OnValidWordSubmitted(const std::string&, bool isExtra) {
  const int firstLevel = WordLevelEcon::Get().definitionFtuxLevel;
  ExtraWord* const extraWords = ExtraWord::instance();
  // A first level below 1 turns the introduction off; with 5, it waits for level 5. The seen flag
  // is tested again because the listener stays on the board after the flyout was shown.
  if (!Offered() || firstLevel < 1 || App::Player()->level() < firstLevel || isExtra ||
      !extraWords || hasSeenDefFtux())
    return;
  extraWords->DisplayDefinitionFlyout();
  SetHasSeenDefFtux(true);
}

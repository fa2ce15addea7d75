/*
 * Reads the game's word lists once into a single book and passes the board's questions on to it.
 * Whoever calls ShippedWords first pays for the reading, be it the start-up step, the component's
 * own initialisation or a question; later callers get the same book. The component holds no words
 * itself, so it can come and go with its level.
 */
#include "games/rescue/words/PWQWordList.h"

#include "app/App.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/draw/TextureLoader.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "games/rescue/Pawlexa.h"

using namespace Pawlexa;

DESCRIBE(PWQWordList, Component) {}

// Kept from level to level: each has a scene of its own.
static std::optional<WordBook>& shipped = PerWorld();

// In real time the first level has no frame to spare for it.
static const Step readsAhead(kPawlexa, App::Modules(), 13, [](App&) {
  if (TextureLoader::streaming()) ShippedWords();
});

const WordBook& Pawlexa::ShippedWords() {
  if (shipped) return *shipped;
  shipped.emplace();
  // Lengths must run upward from kShortest without a gap, since Append is told no length and files
  // each list under the tier's next one.
  for (const auto tier : {WordBook::kCommon, WordBook::kUncommon, WordBook::kRare}) {
    for (int length = WordBook::kShortest; length <= WordBook::kLongest; ++length) {
      const auto text =
          Resources::Text("words/lists/en/rescue/" + WordBook::FileName(tier, length));
      // A file without text or valid JSON still goes through Append, so its length keeps a place
      // and the longer lists stay where they belong.
      shipped->Append(tier, Json::Parse(text.value_or("")).value_or(Json()));
    }
  }
  Log::Info("Initialized Generative Word Lists (common and uncommon) [", shipped->size(),
            " total words]");
  return *shipped;
}

bool PWQWordList::IsWord(std::string_view wordToCheck) const {
  // An unknown length is logged but does not stop the call: the book checks it again and answers
  // false.
  if (!ShippedWords().HasLength(wordToCheck.size()))
    Log::Error("Error: ", wordToCheck, " word length not found in PWQ Word List's text arrays");
  return ShippedWords().IsWord(wordToCheck);
}

std::optional<std::string> PWQWordList::TryFormWord(const LetterCounts& charCount,
                                                    const LetterCounts* requiredChar) const {
  return ShippedWords().TryFormWord(charCount, requiredChar);
}

bool PWQWordList::HasWord(const LetterCounts& charCount, const LetterCounts& requiredChar) const {
  return ShippedWords().HasWord(charCount, requiredChar);
}

std::optional<std::string> PWQWordList::TryWordHint(const LetterCounts& charCountPlayerSelected,
                                                    const LetterCounts& charCountEntirePool,
                                                    const WordBook::Help& helpOf) const {
  return ShippedWords().TryWordHint(charCountPlayerSelected, charCountEntirePool, helpOf);
}

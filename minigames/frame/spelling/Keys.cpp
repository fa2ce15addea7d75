#include "minigames/frame/spelling/Keys.h"

#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "words/levels/Vocabulary.h"

namespace KVQ::Minigames {

static constexpr int kMostTries = 50;  // some letters offend however they are dealt

std::string FillKeys(std::string_view letters, int count, char (*spare)()) {
  std::string keys;
  for (int tries = 0; tries < kMostTries; ++tries) {
    keys = letters;
    while (std::ssize(keys) < count) keys += spare();
    if (!Vocabulary::Of("en").IsAnagramOfSlur(keys)) break;
  }
  return keys;
}

// A ring holds every row, wherever the screen breaks them.
std::string ShuffleKeys(std::string keys) {
  for (int tries = 0; tries < kMostTries; ++tries) {
    Random().Shuffle(keys);
    if (!Vocabulary::Of("en").Offends(Letters(keys))) break;
  }
  return keys;
}

}  // namespace KVQ::Minigames

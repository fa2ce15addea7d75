// Writes the levels of Word Ladder, and beside them its word lists. Each level can be climbed on
// common words alone, and no letter of its first word is a dead end.

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "minigames/ladder/Rungs.h"
#include "tools/words/UnwantedWords.h"

#include <map>

using namespace KVQ::Minigames::Ladder;

// Pairs with a point to them. Those that the lists cannot join are left out.
static constexpr std::string_view kPairs =
    "CAT,DOG COLD,WARM HEAD,TAIL WET,DRY PIG,HAM HEN,FOX SEA,SKY BOY,MAN CUB,PUP OAT,RYE TEA,POT "
    "BUS,CAR MUD,PIE HOT,TUB NET,COD PEN,INK LOSE,FIND LEAD,GOLD SEED,TREE FOOT,BALL WORK,PLAY "
    "HAND,FOOT MILK,PAIL RAIN,HAIL SAND,DUNE FISH,POND WOOD,FIRE CAKE,TART LESS,MORE HARD,SOFT "
    "SLOW,FAST EAST,WEST WILD,TAME BEAR,CAVE BOAT,SAIL MOON,BEAM WALK,RIDE SICK,WELL LOVE,CARE "
    "COAL,MINE WORD,GAME READ,BOOK BIRD,CAGE WHEAT,CHEAP FLOUR,BREAD BLACK,BLANK SHEEP,SHEAR";

// These bounds apply to the pairs above; a drawn ladder must have exactly the steps of its row in
// kDrawn.
static constexpr size_t kFewestSteps = 2, kMostSteps = 6;

// So many more ladders are drawn for words of that length, of that many steps.
static constexpr struct {
  size_t length, steps, count;
} kDrawn[] = {{3, 2, 30}, {3, 3, 40}, {3, 4, 10}, {4, 2, 30}, {4, 3, 40},
              {4, 4, 20}, {5, 2, 15}, {5, 3, 15}, {5, 4, 5}};

// The words of one length. Ladders are measured on the common ones, while a letter of the first
// word counts as free when any word of the wider list changes it.
struct Words {
  WordSet common, all;

  // On common words; 0 when the pair makes no level.
  size_t Steps(const std::string& start, const std::string& target) const {
    if (!common.contains(start) || !common.contains(target)) return 0;
    for (size_t index = 0; index < start.size(); ++index)
      if (Changes(all, start, index).empty()) return 0;
    return ShortestLadder(common, start, target).size();
  }

  // A step whose letter has no change is spent without moving, and a later step may undo an
  // earlier one. The end can thus be nearer than `steps`, or be the start itself, so the caller
  // measures the pair again.
  std::string Wander(std::string word, size_t steps, StableRandom& random) const {
    while (steps-- > 0) {
      const auto changes = Changes(common, word, random.Below(int(word.size())));
      if (!changes.empty()) word = random.Pick(changes);
    }
    return word;
  }
};

// A list that cannot be read counts as empty; main notices when a length is left without common
// words.
static std::string Read(const std::string& path) {
  return Files::Read(path).value_or("");
}

// The keyboard offers these words, so the delicate ones stay out.
static std::map<size_t, Words> ReadWords(const std::string& lists) {
  const UnwantedWords delicate(Read(WORDS_FOLDER "/delicate.txt"), "en");
  std::map<size_t, Words> words;
  // An entry is made with its first common word, so a length without any has no entry at all.
  for (const size_t length : {3, 4, 5}) {
    const Json common =
        Json::Parse(Read(Concat(lists, "/lists/CommonWords/", length, ".json"))).value_or(Json());
    for (const Json& word : common) words[length].common.insert(word.Text());
  }
  // Must follow the loop above: words.contains asks for the entries made there, which drops words
  // of other lengths.
  for (const std::string& word :
       Split(Read(lists + "/asked.txt") + "\n" + Read(lists + "/accepted.txt"), "\n"))
    if (words.contains(word.size()) && !delicate.Holds(word)) words[word.size()].all.insert(word);
  return words;
}

static bool WriteLists(const std::string& folder, size_t length, const Words& words) {
  // Goes through `all`, so a common word that is missing there, or was held back as delicate, is
  // in neither file.
  Json common, uncommon;
  for (const std::string& word : words.all)
    (words.common.contains(word) ? common : uncommon).Add(word);
  const auto write = [&](const std::string& list, const Json& entries) {
    return Files::MakeFolder(folder + list) &&
           Files::Write(Concat(folder, list, "/", length, ".json"), entries.Write());
  };
  return write("common_words", common) && write("uncommon_words", uncommon);
}

static std::string Levels(const std::map<size_t, Words>& byLength) {
  std::string levels = "start,target";
  for (const std::string& pair : Split(kPairs, " ")) {
    const std::vector<std::string> ends = Split(pair, ",");
    // Both at() and the comparison rely on main having checked that all three lengths are there.
    const size_t steps = byLength.at(ends[0].size()).Steps(ends[0], ends[1]);
    if (steps >= kFewestSteps && steps <= kMostSteps) levels += "\n" + pair;
  }
  StableRandom random(11);
  // A copy, because count is counted down. The row may end with fewer ladders when the starts run
  // out.
  for (auto [length, steps, count] : kDrawn) {
    const Words& words = byLength.at(length);
    std::vector<std::string> starts(words.common.begin(), words.common.end());
    random.Shuffle(starts);
    for (const std::string& start : starts) {
      // Wanders twice as far as needed, six changes for a ladder of three, since some lead back.
      // It draws before the test below, so skipped starts also move the random numbers on.
      const std::string target = words.Wander(start, 2 * steps, random);
      // The line break and the comma make this match a first word and not a target. A word thus
      // starts one level at most, the written pairs included.
      if (Contains(levels, "\n" + start + ",") || words.Steps(start, target) != steps) continue;
      levels += Concat("\n", start, ",", target);
      if (--count == 0) break;
    }
  }
  return levels;
}

int main(int argc, char** argv) {
  if (argc != 4) return 2;
  const std::string file = argv[3], folder = file.substr(0, file.rfind('/') + 1);
  const std::map<size_t, Words> byLength = ReadWords(argv[2]);
  // Three entries mean that each of the lengths 3, 4 and 5 has common words; Levels would throw on
  // a missing one.
  if (byLength.size() != 3) return 1;
  for (const auto& [length, words] : byLength)
    if (!WriteLists(folder, length, words)) return 1;
  return Files::Write(file, Levels(byLength)) ? 0 : 1;
}

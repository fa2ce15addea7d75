#include "tools/levels/LevelMaker.h"

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "words/levels/CrosswordGenerator.h"

#include <algorithm>
#include <stdexcept>

using Words = std::vector<std::string>;

// A wheel of so many letters, for so many levels.
struct Stage {
  int letters;
  size_t levels;
  size_t fewestAnswers, mostAnswers;
};
static constexpr Stage kStages[] = {
    {3, 4, 3, 5}, {4, 36, 3, 6}, {5, 200, 4, 9}, {6, 400, 4, 13}, {7, 360, 5, 17}};

static constexpr int kLargestGrid = 12;
static constexpr int kLayouts = 40;  // of which the tightest is taken

static WordsByLength Read(const std::string& folder) {
  WordsByLength words;
  for (int letters = 2; letters <= 8; ++letters) {
    const auto text = Files::Read(Concat(folder, "/", letters, ".json"));
    if (!text || !AddWordList(words, letters, *text))
      throw std::runtime_error(folder + ": no list of words");
  }
  return words;
}

LevelMaker::LevelMaker(const std::string& lists)
    : common_(Read(lists + "/CommonWords")),
      uncommon_(Read(lists + "/UncommonWords")),
      rare_(Read(lists + "/RareWords")) {}

static std::string SortedLetters(std::string_view word) {
  Words letters = Letters(word);
  std::sort(letters.begin(), letters.end());
  return Join(letters, "");
}

// GARDENS makes a duller wheel than GARDEN: what is most to find is found at once.
static bool IsForm(const std::string& wheel, const Words& answers) {
  return std::any_of(answers.begin(), answers.end(), [&](const std::string& answer) {
    return answer.size() + 2 >= wheel.size() && answer != wheel && wheel.starts_with(answer);
  });
}

// Finds the tightest of many layouts; false when there is none.
static bool LayOut(MadeLevel& level, bool firstRunsDown) {
  CrosswordGenerator generator;
  int smallest = 0;
  for (int run = 0, found = 0; found < kLayouts && run < 10 * kLayouts; ++run) {
    generator.Generate(level.answers, kLargestGrid, kLargestGrid);
    const Crossword& board = generator.GetBoard();
    if (!generator.usedAllWords()) continue;
    if (firstRunsDown && board.WordTuples.at(level.answers[0]).dir != WordTuple::kDown) continue;
    ++found;
    // The less wide the board, the larger its cells.
    const int size = board.Width() * 100 + board.Height();
    if (smallest > 0 && size >= smallest) continue;
    smallest = size;
    Words places;
    for (const std::string& answer : level.answers) {
      const WordTuple& place = board.WordTuples.at(answer);
      places.push_back(Concat(place.y, ",", place.x, ",", place.dir));
    }
    level.places = Join(places, "|");
    level.grid = Concat(board.Height(), "|", board.Width());
  }
  return smallest > 0;
}

bool LevelMaker::Add(Levels& levels, const std::string& wheel, Words answers) const {
  const std::string letters = SortedLetters(wheel);
  for (const MadeLevel& level : levels)
    if (SortedLetters(level.wheel) == letters) return false;

  MadeLevel level{.wheel = wheel, .answers = std::move(answers)};
  if (!LayOut(level, levels.empty())) return false;
  const LetterSupply supply(wheel);
  const int length = static_cast<int>(LetterCount(wheel));
  for (const WordsByLength* words : {&common_, &uncommon_, &rare_})
    for (std::string& word : supply.Find(*words, 3, length))
      if (std::find(level.answers.begin(), level.answers.end(), word) == level.answers.end())
        level.extraWords.push_back(std::move(word));
  levels.push_back(std::move(level));
  return true;
}

LevelMaker::Levels LevelMaker::Make(const Words& lessons, const Words& first) const {
  Random().Seed(1);
  Levels levels;
  for (const std::string& lesson : lessons) {
    const Words answers = Split(lesson, " ");
    if (!Add(levels, answers.back(), answers)) throw std::runtime_error(lesson + ": no crossword");
  }

  size_t end = 0;
  for (const Stage& stage : kStages) {
    end += stage.levels;
    const auto answersOf = [&](const std::string& wheel) {
      Words answers = LetterSupply(wheel).Find(common_, stage.letters == 3 ? 2 : 3, stage.letters);
      const bool fit = answers.size() >= stage.fewestAnswers && answers.size() <= stage.mostAnswers;
      return fit ? answers : Words();
    };
    for (const std::string& wheel : first) {
      if (static_cast<int>(LetterCount(wheel)) != stage.letters) continue;
      const Words answers = answersOf(wheel);
      if (answers.empty() || !Add(levels, wheel, answers))
        throw std::runtime_error("no level can be made of " + wheel);
    }

    const auto chosen = static_cast<std::ptrdiff_t>(levels.size());
    Words wheels = common_.at(stage.letters);
    Random().Shuffle(wheels);
    for (const bool forms : {false, true}) {
      for (const std::string& wheel : wheels) {
        if (levels.size() >= end) break;
        const Words answers = answersOf(wheel);
        if (!answers.empty() && IsForm(wheel, answers) == forms) Add(levels, wheel, answers);
      }
    }
    // More to find as the player grows, in waves rather than in a straight line.
    std::stable_sort(levels.begin() + chosen, levels.end(), [](const auto& a, const auto& b) {
      return a.answers.size() / 3 < b.answers.size() / 3;
    });
  }
  if (levels.size() != end) throw std::runtime_error("too few words for all levels");
  return levels;
}

std::string LevelFile(const LevelMaker::Levels& levels) {
  std::string file = "{\"levels\":[";
  for (size_t i = 0; i < levels.size(); ++i) {
    const MadeLevel& level = levels[i];
    file += i == 0 ? "\n" : ",\n";
    file += Json()
                .Set("n", ToText(i + 1))
                .Set("l", Join(Letters(level.wheel), "|"))
                .Set("r", Join(level.answers, "|"))
                .Set("e", Join(level.extraWords, "|"))
                .Set("m", level.places)
                .Set("g", level.grid)
                .Write();
  }
  return file + "\n]}\n";
}

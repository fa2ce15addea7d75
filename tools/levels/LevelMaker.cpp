#include "tools/levels/LevelMaker.h"

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "words/levels/CrosswordGenerator.h"

#include <algorithm>
#include <set>
#include <stdexcept>

using Words = std::vector<std::string>;

// A wheel of so many letters, for so many levels.
struct LevelMaker::Stage {
  int letters;
  size_t levels;
  size_t fewestAnswers, mostAnswers;
};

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

static bool LayOut(MadeLevel& level, bool firstRunsDown) {
  static CrosswordGenerator generator;
  int smallest = 0;
  for (int run = 0, found = 0; found < kLayouts && run < 10 * kLayouts; ++run) {
    generator.Generate(level.answers, kLargestGrid, kLargestGrid);
    const Crossword& board = generator.GetBoard();
    if (!generator.usedAllWords()) continue;
    if (firstRunsDown && board.WordTuples.at(level.answers[0]).dir != WordTuple::kDown) continue;
    ++found;
    // Cells can be larger on a board that is less wide.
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

MadeLevel LevelMaker::LevelOf(const std::string& wheel, Words answers) const {
  MadeLevel level{.wheel = wheel, .answers = std::move(answers)};
  const LetterSupply letters(wheel);
  const int length = static_cast<int>(LetterCount(wheel));
  for (const WordsByLength* words : {&common_, &uncommon_, &rare_})
    for (std::string& word : letters.Find(*words, 3, length))
      if (std::find(level.answers.begin(), level.answers.end(), word) == level.answers.end())
        level.extraWords.push_back(std::move(word));
  return level;
}

std::vector<MadeLevel> LevelMaker::Candidates(const Stage& stage) const {
  std::vector<MadeLevel> good, forms;
  Words wheels = common_.at(stage.letters);
  Random().Shuffle(wheels);
  for (const std::string& wheel : wheels) {
    Words answers = LetterSupply(wheel).Find(common_, stage.letters == 3 ? 2 : 3, stage.letters);
    if (answers.size() < stage.fewestAnswers || answers.size() > stage.mostAnswers) continue;
    auto& list = IsForm(wheel, answers) ? forms : good;
    list.push_back(LevelOf(wheel, std::move(answers)));
  }
  std::move(forms.begin(), forms.end(), std::back_inserter(good));
  return good;
}

std::vector<MadeLevel> LevelMaker::Make(const std::vector<std::string_view>& lessons) const {
  constexpr Stage kStages[] = {
      {3, 4, 3, 4}, {4, 36, 3, 6}, {5, 200, 4, 9}, {6, 400, 4, 13}, {7, 360, 5, 17}};
  Random().Seed(1);
  std::vector<MadeLevel> levels;
  std::set<std::string> wheels;
  for (std::string_view lesson : lessons) {
    Words answers = Split(lesson, " ");
    const std::string wheel = answers.back();
    wheels.insert(SortedLetters(wheel));
    levels.push_back(LevelOf(wheel, std::move(answers)));
    if (!LayOut(levels.back(), levels.size() == 1))
      throw std::runtime_error(Concat(lesson, ": no crossword"));
  }

  size_t end = lessons.size();
  for (const Stage& stage : kStages) {
    end += stage.letters == 3 ? stage.levels - lessons.size() : stage.levels;
    const auto first = static_cast<std::ptrdiff_t>(levels.size());
    for (MadeLevel& level : Candidates(stage)) {
      if (levels.size() == end) break;
      if (wheels.contains(SortedLetters(level.wheel)) || !LayOut(level, false)) continue;
      wheels.insert(SortedLetters(level.wheel));
      levels.push_back(std::move(level));
    }
    // More to find as the player grows, in waves rather than in a straight line.
    std::stable_sort(levels.begin() + first, levels.end(), [](const auto& a, const auto& b) {
      return a.answers.size() / 3 < b.answers.size() / 3;
    });
  }
  if (levels.size() != kLevels) throw std::runtime_error("too few words for all levels");
  return levels;
}

std::string LevelFile(const std::vector<MadeLevel>& levels) {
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

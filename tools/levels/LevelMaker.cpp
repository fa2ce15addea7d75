/*
 * Turns the word lists of one language into a row of levels, each a wheel with its answers, extra
 * words and crossword places. Make seeds the random numbers, puts the lessons first and then goes
 * through the stages; AddStage weighs the candidate wheels, and LevelOrder fills the stage with
 * them through Add, which lays out and appends a level. One LevelOrder serves the whole curve and
 * is told of the lessons too. The count of levels so far gives the number of the next, so they
 * have to be made in order. SkipCurve builds on a finished curve, and LevelFile writes either as
 * JSON.
 */
#include "tools/levels/LevelMaker.h"

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "tools/words/LevelOrder.h"
#include "words/levels/Lists.h"
#include "words/levels/crossword/CrosswordGenerator.h"
#include "words/levels/curve/Wave.h"

#include <algorithm>
#include <stdexcept>

using Words = std::vector<std::string>;

// After the two lessons.
static constexpr Stage kStages[] = {
    {.levels = 2, .shortest = 3, .longest = 3, .fewest = 3, .most = 5, .first = 3, .last = 4},
    {.levels = 8, .shortest = 4, .longest = 4, .fewest = 3, .most = 8, .first = 4, .last = 7},
    {.levels = 36, .shortest = 5, .longest = 6, .fewest = 4, .most = 18, .first = 8, .last = 13},
    {.levels = 52, .shortest = 6, .longest = 6, .fewest = 5, .most = 36, .first = 13, .last = 17},
    {.levels = 200, .shortest = 6, .longest = 6, .fewest = 4, .most = 36, .first = 16, .last = 18},
    {.levels = 700, .shortest = 6, .longest = 7, .fewest = 5, .most = 36, .first = 17, .last = 26},
};

// Of the skip curve, after the levels that it shares with the regular one.
static constexpr int kSkipEnds = 300;
static constexpr Stage kAhead = {
    .levels = 300, .shortest = 6, .longest = 7, .fewest = 4, .most = 36, .first = 18, .last = 24};

// In effort. What a designer chose comes first, and what another game has only where no other fits.
static constexpr double kChosen = 6, kForm = -12, kElsewhere = -3;

static constexpr int kLargestGrid = 12;
static constexpr int kLayouts = 80;  // to choose from

static WordsByLength Read(const std::string& folder) {
  WordsByLength words;
  for (int letters = 2; letters <= 8; ++letters) {
    const auto text = Files::Read(Concat(folder, "/", letters, ".json"));
    if (!text || !AddWordList(words, letters, *text))
      throw std::runtime_error(folder + ": no list of words");
  }
  return words;
}

static std::string TextOf(const std::string& path) {
  auto text = Files::Read(path);
  if (!text) throw std::runtime_error(path + " cannot be read");
  return std::move(*text);
}

LevelMaker::LevelMaker(const std::string& folder, Words forms)
    : common_(Read(folder + "/lists/CommonWords")),
      asked_(TextOf(folder + "/asked.txt")),
      accepted_(TextOf(folder + "/accepted.txt")),
      forms_(std::move(forms)) {}

// GARDENS makes a duller wheel than GARDEN: what is most to find is found at once. So do MAKING and
// MAPPED.
bool LevelMaker::IsForm(const std::string& wheel, const Words& answers) const {
  // Goes by spelling alone, so KING counts too. Below, an answer counts when the wheel begins with
  // it and is at most two letters longer: GARDEN has 6, and 6 + 2 reaches the 7 of GARDENS.
  if (wheel.ends_with("ING") || wheel.ends_with("ED")) return true;
  if (std::find(forms_.begin(), forms_.end(), wheel) != forms_.end()) return true;
  return std::any_of(answers.begin(), answers.end(), [&](const std::string& answer) {
    return answer.size() + 2 >= wheel.size() && answer != wheel && wheel.starts_with(answer);
  });
}

// False when no crossword takes all answers.
static bool LayOut(MadeLevel& level, bool firstRunsDown) {
  CrosswordGenerator generator;
  if (!generator.GenerateLargest(level.answers, kLargestGrid, kLargestGrid,
                                 {.runs = 10 * kLayouts,
                                  .layouts = kLayouts,
                                  .down = firstRunsDown ? level.answers[0] : ""}))
    return false;
  const Crossword& board = generator.GetBoard();
  Words places;
  for (const std::string& answer : level.answers) {
    const WordTuple& place = board.WordTuples.at(answer);
    places.push_back(Concat(place.y, ",", place.x, ",", place.dir));
  }
  level.places = Join(places, "|");
  level.grid = Concat(board.Height(), "|", board.Width());
  return true;
}

// Without a layout, levels stays as it was, so another wheel can still take the place. Only the
// very first level has its first answer run down.
bool LevelMaker::Add(Levels& levels, const std::string& wheel, Words answers) const {
  MadeLevel level{.wheel = wheel, .answers = std::move(answers)};
  if (!LayOut(level, levels.empty())) return false;
  for (const WordList* words : {&asked_, &accepted_})
    for (std::string& word : words->SpelledBy(wheel, 3))
      if (std::find(level.answers.begin(), level.answers.end(), word) == level.answers.end())
        level.extraWords.push_back(std::move(word));
  levels.push_back(std::move(level));
  return true;
}

Words LevelMaker::AnswersOf(const std::string& wheel) const {
  const int letters = static_cast<int>(LetterCount(wheel));
  return LetterSupply(wheel).Find(common_, letters == 3 ? 2 : 3, letters);
}

// Short ones go first, but never the wheel itself.
static Words LongestOf(const std::string& wheel, Words words, size_t most) {
  // Shuffling before a stable sort leaves chance to decide among words of one length. The cut
  // takes from the front: with 7 words and most = 5, the two shortest go. The wheel is taken out
  // and put back at the end, so it comes after its own anagrams too and stays for any most above
  // 0.
  Random().Shuffle(words);
  const auto isShorter = [](const auto& a, const auto& b) {
    return LetterCount(a) < LetterCount(b);
  };
  std::stable_sort(words.begin(), words.end(), isShorter);
  std::erase(words, wheel);
  words.push_back(wheel);
  if (words.size() > most) words.erase(words.begin(), words.end() - static_cast<ptrdiff_t>(most));
  return words;
}

void LevelMaker::AddStage(Levels& levels, const Stage& stage, LevelOrder& order,
                          const Wishes& wishes) const {
  std::vector<Wheel> wheels;
  for (size_t letters = stage.shortest; letters <= stage.longest; ++letters) {
    Words words = common_.at(static_cast<int>(letters));
    Random().Shuffle(words);
    for (const std::string& word : words) {
      const Words answers = AnswersOf(word);
      const bool chosen = Holds(wishes.first, word);
      // A chosen word may have too many answers, since those are cut below, but not too few.
      if (answers.size() < stage.fewest || (answers.size() > stage.most && !chosen)) continue;
      // One bonus replaces another, they do not add up: a form that is also used elsewhere gets
      // -12, not -15, and a chosen one gets 6.
      double bonus = IsForm(word, answers) ? kForm : Holds(wishes.last, word) ? kElsewhere : 0;
      if (chosen) bonus = kChosen;
      Words asked = LongestOf(word, answers, kMostAsked);
      const double effort = EffortOf(asked);
      const double fewEffort = EffortOf(LongestOf(word, answers, kFewWords));
      wheels.push_back({word, std::move(asked), effort, bonus, fewEffort});
    }
  }
  const size_t end = levels.size() + stage.levels;
  order.Fill(stage, levels.size() + 1, std::move(wheels), [&](Wheel& wheel) {
    // The size plus one is the number of the level about to be made. If that has a limit, the
    // answers are drawn anew from all that the wheel spells, since the ones it came with were cut
    // for kMostAsked.
    if (const int most = MostWords(static_cast<int>(levels.size() + 1)); most > 0)
      wheel.answers = LongestOf(wheel.word, AnswersOf(wheel.word), static_cast<size_t>(most));
    return Add(levels, wheel.word, wheel.answers);
  });
  if (levels.size() < end) throw std::runtime_error("too few words for all levels");
}

LevelMaker::Levels LevelMaker::Make(const Words& lessons, const Wishes& wishes) const {
  // The shuffles below draw on from this seed, so one more draw changes the levels after it.
  // SkipCurve does not seed.
  Random().Seed(1);
  Levels levels;
  LevelOrder order;
  for (const std::string& lesson : lessons) {
    const Words answers = Split(lesson, " ");
    // The last word is the wheel: MY GYM gives GYM, with MY and GYM to find.
    if (!Add(levels, answers.back(), answers)) throw std::runtime_error(lesson + ": no crossword");
    order.Remember(answers.back(), answers);
  }

  for (const Stage& stage : kStages) AddStage(levels, stage, order, wishes);
  // AddStage passes over a chosen word silently when its length is in no stage or it has too few
  // answers; here that stops the run.
  Words left = wishes.first;
  for (const MadeLevel& level : levels) std::erase(left, level.wheel);
  if (!left.empty()) throw std::runtime_error("no level can be made of " + Join(left, ", "));
  return levels;
}

// A fast player takes two steps on this curve for each level, and is back on the regular one at
// kSkipEnds: from there on it must not have that one's wheels.
LevelMaker::Levels LevelMaker::SkipCurve(Levels regular) const {
  const size_t count = regular.size();
  LevelOrder order;
  for (const MadeLevel& level : regular) order.Remember(level.wheel, level.answers);
  AddStage(regular, kAhead, order, {});
  // With 2 lessons and 998 levels from the stages, count is 1000, and AddStage makes it 1300.
  // Indexes 299 to 999 go, so levels 1 to 299 are the regular ones and the new ones follow from
  // 300 on, 599 in all.
  regular.erase(regular.begin() + kSkipEnds - 1, regular.begin() + static_cast<ptrdiff_t>(count));
  return regular;
}

// A guess, until players have been timed: long words take longer, and so do large wheels.
static int AverageSeconds(const MadeLevel& level) {
  // GYM with MY and GYM: 5 letters times 3 is 15, halved to 7 in whole numbers, and 5 more make 12
  // seconds.
  size_t letters = 0;
  for (const std::string& answer : level.answers) letters += LetterCount(answer);
  return static_cast<int>(5 + letters * LetterCount(level.wheel) / 2);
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
                .Set("c_t", AverageSeconds(level))
                .Write();
  }
  return file + "\n]}\n";
}

// Which letters of the wheel LXZDataParser leaves free in the first levels of a new player.
#include "app/App.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/LevelHooks.h"
#include "words/tutorials/WGFTUXManager.h"

#include <algorithm>
#include <numeric>

namespace {

struct Lesson {
  std::string_view language;
  std::string_view letters[2];  // around the wheel, in level 1 and in level 2
  std::string_view allowed[2];  // those of the first word
};

constexpr Lesson kActAndCat = {"en", {"ATC", "EBD"}, {"ATC", "BE"}};
constexpr Lesson kLessons[] = {
    {"en", {"YMG", "EBD"}, {"MY", "BE"}},
    {"es", {"OLS", "NUA"}, {"LO", "UN"}},
    {"de", {"ANF", "ABD"}, {"AN", "AB"}},
    {"fr", {"ISR", "OUC"}, {"SI", "OU"}},
};

const Lesson* CurrentLesson() {
  const std::string language = GameLevel::CurrentLanguage();
  const WordGames::GameNames game = App::Game();
  if (language == "en" &&
      (game == WordGames::GameNames::Lexomire || game == WordGames::GameNames::Groveline))
    return &kActAndCat;
  for (const Lesson& lesson : kLessons)
    if (lesson.language == language) return &lesson;
  return nullptr;
}

}  // namespace

std::vector<int> LXZDataParser::GetIndexesForTutorialLevel(int level, int lettersSize,
                                                           const Words& lettersArray) {
  std::vector<int> indexes;
  const Lesson* lesson = CurrentLesson();
  if (lesson && level <= 2) {
    for (const char letter : lesson->letters[level == 2]) {
      const auto place =
          std::find(lettersArray.begin(), lettersArray.end(), std::string(1, letter));
      if (place != lettersArray.end())
        indexes.push_back(static_cast<int>(place - lettersArray.begin()));
    }
  }
  // Other levels keep their order, and so does a wheel that is not the lesson's.
  if (static_cast<int>(indexes.size()) != lettersSize) {
    indexes.resize(static_cast<size_t>(std::max(lettersSize, 0)));
    std::iota(indexes.begin(), indexes.end(), 0);
  }
  return indexes;
}

std::vector<bool> LXZDataParser::GetAllowedLetters(int level, int lettersSize,
                                                   const Words& lettersArray,
                                                   const std::vector<int>& indexes) {
  const LevelHooks& hooks = LevelHooks::Get();
  if (auto letters = hooks.challengeTutorialLetters(level, lettersSize, lettersArray, indexes))
    return *letters;

  std::vector<bool> allowed(static_cast<size_t>(std::max(lettersSize, 0)), true);
  const Lesson* lesson = CurrentLesson();
  if (!lesson || level > 2 || !WGFTUXManager::IsDue()) return allowed;

  std::vector<bool> taught;
  for (const int index : indexes)
    taught.push_back(
        Contains(lesson->allowed[level == 2], lettersArray.at(static_cast<size_t>(index))));
  // A wheel without the letters of the lesson would have nothing to touch.
  const bool taughtHere = std::count(taught.begin(), taught.end(), true) ==
                          static_cast<std::ptrdiff_t>(lesson->allowed[level == 2].size());
  return taughtHere ? taught : allowed;
}

#pragma once
// What the first level generator asks of the level flow, the board and the tutorials. Each plugs
// itself in from its own .cpp, as with PlayerHooks:
//
//   static const Answer due(GeneratorHooks::Get().firstTutorialDue,
//                           [] { return WGFTUXManager::CanShow(); });

#include "app/player/PlayerHooks.h"

#include <optional>
#include <string>
#include <vector>

struct GeneratorHooks {
  static GeneratorHooks& Get();

  // The places within the chapter whose levels ask for some of their extra words; none while no
  // level is played.
  Question<std::optional<std::vector<int>>> extraWordLevels;

  Question<bool> firstTutorialDue;
  Question<bool> boardHasCompletedWord;
  Question<bool> playingEventGameMode;
  // Which letters the tutorial of the daily challenge leaves free; none while it does not run.
  std::optional<std::vector<bool>> (*challengeTutorialLetters)(
      int level, int lettersSize, const std::vector<std::string>& lettersArray,
      const std::vector<int>& indexes) = nullptr;
};

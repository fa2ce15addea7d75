#pragma once
// The predefined levels of one language, in the order in which they are played, as they stand in a
// level file. LXZDataParser loads them when they are first asked for.

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class GameLevel;
class Json;

struct LevelCurve {
  // Shared with whoever looks at a level; to play one, copy it.
  using GameLevels = std::vector<std::shared_ptr<const GameLevel>>;

  std::string Language;
  std::string Bucket;
  GameLevels Levels;  // the first is that of player level 1

  // {"levels": [...]}. A level that cannot be played is left out, with an error in the log.
  static GameLevels ParseFlatLevels(const Json& file, std::string_view language);
  // None when something is missing or does not fit.
  static std::shared_ptr<GameLevel> ParseLevel(const Json& level, std::string_view language);
};

// rescue-levels WORDS_FOLDER OUTPUT_FOLDER
// Writes the hundred pet-rescue levels of each bucket. A level is a layout; its letters are drawn
// anew for every try. So it is kept only if the solver wins nearly all of many deals, with short
// common words and no power-up.

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "games/rescue/levels/LetterGetter.h"
#include "games/rescue/levels/LevelKeys.h"
#include "games/rescue/levels/LevelSolver.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <set>

namespace {

using namespace Pawlexa;

constexpr int kLevels = 100, kLastEasyLevel = 15, kDeals = 20;

struct Bucket {
  const char* file;
  uint64_t seed;
  int firstCrate, firstBalloon, firstWeb;  // the levels that teach them
};
constexpr Bucket kBuckets[] = {{"Chapter0.txt", 1, 4, 7, 12}, {"Chapter0_b.txt", 2, 5, 8, 13}};

// The tutorial spells CAT, gets O and G for the right column, and spells DOG.
constexpr const char* kFirstLevel =
    R"({"lvl":1,"spr":0,"tip":1,"c":[{"ip":true,"mch":2,"il":"dc"},)"
    R"({"ip":false,"mch":2,"il":"es"},{"ip":false,"mch":2,"il":"ta"}]})";

// From 0 to 1: up through the hundred, and within each chapter of ten, with a rest halfway.
float Hardness(int level) {
  constexpr float kWave[] = {0, 0.2f, 0.4f, 0.6f, 0.8f, 0.2f, 0.45f, 0.65f, 0.8f, 1};
  const float along = float(level) / kLevels;
  return std::pow(along, 0.6f) * (0.55f + 0.45f * kWave[(level - 1) % 10]);
}

int Between(float low, float high, float part) {
  return int(std::lround(low + (high - low) * part));
}

LevelBounds BoundsOf(int level, const Bucket& bucket) {
  constexpr int kFirstGoals[] = {1, 2, 2, 2, 2, 3, 3, 3, 4, 3, 4, 5};
  const float hard = Hardness(level);
  const int goal = level <= 12 ? kFirstGoals[level - 1] : Between(2, level < 53 ? 8 : 8.9f, hard);
  LevelBounds bounds;
  bounds.levelColumnCountMin = hard < 0.3f ? 4 : 5;
  bounds.levelColumnCountMax = hard < 0.1f ? 4 : hard < 0.3f ? 5 : 6;
  bounds.columnHeightMin = Between(2.1f, 4, hard);
  bounds.columnHeightMax = Between(3.2f, 7.4f, hard);
  bounds.petsInPlayMin = bounds.petsInPlayMax = goal > 4 ? 3 : 2;
  bounds.additionalPetsMin = bounds.additionalPetsMax = std::min(goal, 8) - bounds.petsInPlayMin;
  bounds.forcedSymmetryPercentage = 70;
  bounds.minimumUsableTiles = Between(10, 22, hard);

  // A level that teaches a cover has no other.
  const bool teaches = level == bucket.firstBalloon || level == bucket.firstWeb;
  const auto chance = [&](int first, float most) {
    if (level < first || (teaches && level != first)) return 0.f;
    return most * (0.4f + 0.6f * hard);
  };
  bounds.tileChanceCrate = std::round(chance(bucket.firstCrate, 16));
  bounds.tileChanceBalloon = std::round(chance(bucket.firstBalloon, 13));
  bounds.tileChanceSpiderweb = std::round(chance(bucket.firstWeb, 11));
  bounds.tileChanceNormal = 100 - bounds.tileChanceCrate - bounds.tileChanceBalloon;
  return bounds;
}

// Covers come in about the numbers planned, never on one another before the third chapter, and the
// first of its kind stands under a pet, where it matters. From then on no board is without one.
bool LooksRight(const PWQLevelData& level, const Bucket& bucket) {
  const struct {
    bool (ColData::*has)(int) const;
    float chance;
    int first;
  } covers[] = {{&ColData::IsTileCrate, level.crateChance, bucket.firstCrate},
                {&ColData::IsTileBalloon, level.balloonChance, bucket.firstBalloon},
                {&ColData::IsTileSpiderweb, level.spiderWebChance, bucket.firstWeb}};
  bool bare = true;
  for (const auto& cover : covers) {
    int tiles = 0, covered = 0, underPets = 0;
    for (const auto& column : level.colData) {
      for (int row = 0; row < column->maxHeight; ++row, ++tiles) {
        if (!(*column.*cover.has)(row)) continue;
        ++covered;
        underPets += column->initialPet;
        const bool doubled = column->IsTileSpiderweb(row) && cover.has != &ColData::IsTileSpiderweb;
        if (doubled && level.level <= 20) return false;
      }
    }
    if (std::abs(float(covered) - float(tiles) * cover.chance / 100) > 1.3f) return false;
    if (level.level == cover.first && underPets == 0) return false;
    bare = bare && covered == 0;
  }
  return !bare || level.level < bucket.firstCrate;
}

// The levels of a bucket so far. None comes again with only its pets moved, and none has the
// outline of the one before it.
class Made {
 public:
  bool IsNew(const PWQLevelData& level) const {
    return Outline(level) != last_ && !boards_.contains(Board(level));
  }
  void Add(const PWQLevelData& level) {
    last_ = Outline(level);
    boards_.insert(Board(level));
  }

 private:
  static std::vector<int> Outline(const PWQLevelData& level) {
    std::vector<int> heights;
    for (const auto& column : level.colData) heights.push_back(column->maxHeight);
    return heights;
  }
  static std::string Board(const PWQLevelData& level) {
    std::string board;
    for (const auto& column : level.colData)
      board += column->tileCrateData + column->tileBalloonData + column->tileSpiderwebData + '|';
    return board;
  }

  std::vector<int> last_;
  std::set<std::string> boards_;
};

// Gives up as soon as too many are lost.
bool IsFair(const PWQLevelData& level, const WordBook& words) {
  const LevelSolver solver(words, level.level <= 20 ? 5 : 6);
  int mayLose = level.level <= 10 ? 0 : Between(0.6f, 4, Hardness(level.level));
  for (int deal = 0; deal < kDeals && mayLose >= 0; ++deal)
    mayLose -= solver.Play(level, level.level <= kLastEasyLevel) != LevelSolver::Outcome::Won;
  return mayLose >= 0;
}

// Without what the reader would assume anyway.
std::string Line(const PWQLevelData& level) {
  Json map = level.ToSerializableDictionary(), columns;
  for (const Json& column : map[LevelKeys::COL_KEY]) {
    Json brief;
    for (const auto& [key, value] : column.Members())
      if (key == LevelKeys::INITIAL_PET || key == LevelKeys::MAX_COL_HEIGHT ||
          value.Text().find(ColData::TILE_PROP_ON) != std::string::npos)
        brief.Set(key, value);
    columns.Add(brief);
  }
  map.Set(LevelKeys::COL_KEY, columns).Remove(LevelKeys::BUTTERFLY_AMOUNT);
  return map.Write();
}

std::optional<std::string> MakeLevel(int number, const Bucket& bucket, const WordBook& words,
                                     Made& made) {
  Random().Seed(bucket.seed * 1000 + number);
  LetterGetter::Reset();
  for (int tries = 0; tries < 20000; ++tries) {
    const PWQLevelData level = PWQLevelData::CreateRandom(number, BoundsOf(number, bucket));
    if (!LooksRight(level, bucket) || !made.IsNew(level) || !IsFair(level, words)) continue;
    made.Add(level);
    return Line(level);
  }
  return {};
}

int Fail(const std::string& why) {
  std::fprintf(stderr, "rescue-levels: %s\n", why.c_str());
  return 1;
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 3) return Fail("give the folder of the words and that of the levels");
  WordBook words;
  for (int length = WordBook::kShortest; length <= WordBook::kLongest; ++length) {
    const std::string path =
        Concat(arguments[1], "/", WordBook::FileName(WordBook::kCommon, length), ".json");
    const std::optional<Json> list = Json::Parse(Files::Read(path).value_or(""));
    if (!list) return Fail(path + " cannot be read");
    words.Append(WordBook::kCommon, *list);
  }

  for (const Bucket& bucket : kBuckets) {
    std::string text = Concat("{\"ch\":0,\"lvl\":[\n", kFirstLevel);
    Made made;
    for (int number = 2; number <= kLevels; ++number) {
      const std::optional<std::string> line = MakeLevel(number, bucket, words, made);
      if (!line) return Fail(Concat("no fair layout for level ", number));
      text += ",\n" + *line;
    }
    if (!Files::MakeFolder(arguments[2]) ||
        !Files::Write(Concat(arguments[2], "/", bucket.file), text + "\n]}\n"))
      return Fail(Concat(bucket.file, " cannot be written"));
  }
  return 0;
}

// rescue-levels WORDS_FOLDER BOARDS LEVELS_FOLDER
// Turns the drawn boards of pet rescue into its chapter files, a hundred levels each. Then it plays
// every level in the folder, each deal with new letters, short common words and no power-up, and
// tells how rich and how hard it is. It fails when a level is lost too often.

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "games/rescue/levels/LetterGetter.h"
#include "games/rescue/levels/LevelKeys.h"
#include "games/rescue/levels/LevelSolver.h"

#include <algorithm>
#include <cstdio>
#include <span>
#include <stdexcept>

namespace {

using namespace Pawlexa;

// kMustWin is counted out of kDeals: a level passes with 16 wins of 20.
constexpr int kLevelsAChapter = 100, kLastEasyLevel = 15, kDeals = 20, kMustWin = 16;

// Throws where other tools take an empty text, so a missing file ends the run through the catch in
// main.
std::string TextOf(const std::string& path) {
  const std::optional<std::string> text = Files::Read(path);
  if (!text) throw std::runtime_error(path + " cannot be read");
  return *text;
}

// ---- drawings ----

// A column from the ground up. The head of boards.txt explains the signs.
Json Column(int level, std::string_view signs) {
  // Four texts with one character for each tile, the ground tile first. They must grow together,
  // since a place in one means the same tile in the others.
  std::string letters, crates, webs, balloons;
  for (const char sign : signs) {
    const auto isOneOf = [sign](std::string_view some) { return some.find(sign) != some.npos; };
    const auto flag = [](bool on) { return on ? ColData::TILE_PROP_ON : ColData::TILE_PROP_NULL; };
    // A sign that IsBoardLetter accepts is a fixed letter under a web; another capital is a fixed
    // letter without one.
    const bool caught = IsBoardLetter(sign), fixed = caught || (sign >= 'A' && sign <= 'Z');
    if (!fixed && !isOneOf(".#%&!?"))
      throw std::runtime_error(Concat("level ", level, " has an unknown sign: ", sign));
    letters += fixed ? ToLower({&sign, 1})[0] : LevelKeys::generatedCharacterSpace;
    // Two signs stand for two covers at once: "&" is a crate and a web, "?" a web and a balloon.
    // So ".#&" has crates on its second and third tile and a web on the third.
    crates += flag(isOneOf("#&"));
    webs += flag(caught || isOneOf("%&?"));
    balloons += flag(isOneOf("!?"));
  }
  Json column;
  column.Set(LevelKeys::MAX_COL_HEIGHT, signs.size());
  // A text of nothing but "-" says nothing, and its key is left out.
  const auto set = [&](LevelKeys::Key key, const std::string& value) {
    if (value.find_first_not_of('-') != value.npos) column.Set(key, value);
  };
  set(LevelKeys::INITAL_LETTERS, letters);
  set(LevelKeys::TILE_CRATE_KEY, crates);
  set(LevelKeys::TILE_SPIDERWEB_KEY, webs);
  set(LevelKeys::TILE_BALLOON_KEY, balloons);
  return column;
}

// The columns of a drawing, whose tiles stand at every second place of a line.
std::vector<std::string> ColumnsOf(int level, const std::vector<std::string>& lines) {
  std::vector<std::string> columns;
  for (size_t row = 0; row < lines.size(); ++row) {
    // The last line of the drawing is the ground, so lines are read from the bottom and row 0 is
    // the lowest.
    const std::string& line = lines[lines.size() - 1 - row];
    // A line of five characters holds tiles at places 0, 2 and 4, which makes (5 + 1) / 2 = 3
    // columns. A higher line may be wider, but its extra tiles then fail the test below.
    columns.resize(std::max(columns.size(), (line.size() + 1) / 2));
    for (size_t place = 0; place < line.size(); ++place) {
      if (line[place] == ' ') continue;
      std::string& column = columns[place / 2];
      // A column must have grown by one tile in each row so far. This refuses a tile between two
      // columns, one over a gap, and one on top of a pet.
      if (place % 2 != 0 || column.size() != row || column.ends_with('*'))
        throw std::runtime_error(Concat("level ", level, " has a tile in the air: ", line));
      column += line[place];
    }
  }
  return columns;
}

Json Level(int number, int petsToCome, const std::vector<std::string>& lines) {
  int pets = 0;
  Json made;
  for (std::string& column : ColumnsOf(number, lines)) {
    const bool hasPet = column.ends_with('*');
    // The pet is taken off before Column sees the signs: it is no tile, would count towards the
    // height, and "*" is unknown there.
    if (hasPet) column.pop_back();
    pets += hasPet;
    made.Add(Column(number, column).Set(LevelKeys::INITIAL_PET, hasPet));
  }
  return Json()
      .Set(LevelKeys::LEVEL_ID_KEY, number)
      .Set(LevelKeys::PETS_SPARE_KEY, petsToCome)
      .Set(LevelKeys::TOTAL_INITIAL_PETS, pets)
      .Set(LevelKeys::COL_KEY, made);
}

// Blocks that begin with a number: 101 +2 Garden steps.
std::vector<Json> ReadBoards(const std::string& text) {
  std::vector<Json> levels;
  for (const std::string& block : Split(text, "\n\n", EmptyParts::Drop)) {
    std::vector<std::string> lines = Split(block, "\n", EmptyParts::Drop);
    const std::vector<std::string> title = Split(lines[0], " ");
    int number = 0, petsToCome = 0;
    // A block whose first word is no number is text for the reader, such as the head of the file,
    // and is passed over.
    if (!FromText(title[0], number)) continue;
    // Drawn levels start at 101 and leave no gap: after three of them the next must be 104.
    // WriteChapters depends on this, as it cuts by place and not by number.
    if (number != kLevelsAChapter + 1 + std::ssize(levels))
      throw std::runtime_error(Concat("level ", number, " is not in its place"));
    if (title.size() < 2 || !FromText(Replace(title[1], "+", ""), petsToCome))
      throw std::runtime_error(Concat("level ", number, " does not tell how many pets come later"));
    lines.erase(lines.begin());
    levels.push_back(Level(number, petsToCome, lines));
  }
  return levels;
}

void WriteChapters(const std::vector<Json>& levels, const std::string& folder) {
  // 250 levels make two chapters of a hundred and one of fifty. Levels 101 to 200 are thus in
  // Chapter1.
  for (size_t first = 0; first < levels.size(); first += kLevelsAChapter) {
    const size_t chapter = first / kLevelsAChapter + 1;
    const size_t end = std::min(first + kLevelsAChapter, levels.size());
    // Joined by hand to keep one level on a line.
    const std::string lines = Join(std::span(levels).subspan(first, end - first), ",\n");
    const std::string path = Concat(folder, "/Chapter", chapter, ".txt");
    if (!Files::Write(path, Concat("{\"ch\":", chapter, ",\"lvl\":[\n", lines, "\n]}\n")))
      throw std::runtime_error(path + " cannot be written");
  }
}

// ---- proof ----

struct Figures {
  // ProveChapter unpacks these by position, so a new or moved field must be changed there too.
  int level = 0, pets = 0, covers = 0, words = 0, won = 0;
};

// Counts covers and not tiles: a crate with a web adds two.
int CoversOf(const PWQLevelData& level) {
  int covers = 0;
  for (const auto& column : level.colData)
    for (int row = 0; row < column->maxHeight; ++row)
      covers +=
          column->IsTileCrate(row) + column->IsTileBalloon(row) + column->IsTileSpiderweb(row);
  return covers;
}

Figures Prove(const PWQLevelData& level, const WordBook& words) {
  // Seeding with the level number and resetting the letters makes a result repeatable and
  // independent of the levels played before it.
  Random().Seed(level.level);
  LetterGetter::Reset();
  const LevelSolver solver(words, level.level <= 20 ? 5 : 6);
  std::vector<int> lengths;  // of the deals that were won
  for (int deal = 0; deal < kDeals; ++deal) {
    int played = 0;
    if (solver.Play(level, level.level <= kLastEasyLevel, &played) == LevelSolver::Outcome::Won)
      lengths.push_back(played);
  }
  std::ranges::sort(lengths);
  // The middle of the won deals, the upper one for an even count: of 20 wins the eleventh
  // shortest. Lost deals are left out, and without a win it is 0.
  return {.level = level.level,
          .pets = level.petsRequired(),
          .covers = CoversOf(level),
          .words = lengths.empty() ? 0 : lengths[lengths.size() / 2],
          .won = int(lengths.size())};
}

void PrintTen(const std::vector<Figures>& levels) {
  std::printf("-%d", levels.back().level);
  // Each figure is sorted by itself, so the numbers of one line may come from different levels.
  // The list must not be empty.
  for (const auto what : {&Figures::pets, &Figures::covers, &Figures::words, &Figures::won}) {
    std::vector<int> values;
    for (const Figures& level : levels) values.push_back(level.*what);
    std::ranges::sort(values);
    std::printf("\t%d %d %d", values.front(), values[values.size() / 2], values.back());
  }
  std::printf("\n");
}

// False when a level is lost too often.
bool ProveChapter(const std::string& path, const WordBook& words) {
  std::printf("%s; for each ten the least, the middle and the most\n", path.c_str());
  std::printf("level\tpets\tcovers\twords\twon of %d\n", kDeals);
  const Json chapter = Json::Parse(TextOf(path)).value();
  bool allFair = true;
  std::vector<Figures> ten;
  // The same key is used twice: here it names the list of levels in the chapter, in a level its
  // number.
  for (const Json& record : chapter[LevelKeys::LEVEL_ID_KEY]) {
    // These names refer into `ten`, so they must not be used after it is cleared.
    const auto& [level, pets, covers, needed, won] =
        ten.emplace_back(Prove(PWQLevelData(record, {}), words));
    const bool fair = won >= kMustWin;
    // A hard level does not end the loop, so the table shows them all.
    allFair = allFair && fair;
    std::printf("%d\t%d\t%d\t%d\t%d%s\n", level, pets, covers, needed, won,
                fair ? "" : " TOO HARD");
    // Levels after the last full ten have their own lines but no summary.
    if (level % 10 != 0) continue;
    PrintTen(ten);
    ten.clear();
  }
  return allFair;
}

// Needs a file for every length from kShortest to kLongest; one that cannot be read ends the run.
WordBook BookOf(const std::string& folder) {
  WordBook words;
  for (int length = WordBook::kShortest; length <= WordBook::kLongest; ++length) {
    const std::string name = WordBook::FileName(WordBook::kCommon, length);
    words.Append(WordBook::kCommon,
                 Json::Parse(TextOf(Concat(folder, "/", name, ".json"))).value());
  }
  return words;
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 4) {
    std::fprintf(stderr, "usage: rescue-levels WORDS_FOLDER BOARDS LEVELS_FOLDER\n");
    return 2;
  }
  try {
    const std::string levels = arguments[3];
    // The chapters are written before the folder is listed, so the new ones are played together
    // with those already there.
    WriteChapters(ReadBoards(TextOf(arguments[2])), levels);
    const WordBook words = BookOf(arguments[1]);
    bool allFair = true;
    // ProveChapter stands before the &&, so later chapters are still played after one has failed.
    for (const std::string& file : Files::List(levels))
      allFair = ProveChapter(Concat(levels, "/", file), words) && allFair;
    return allFair ? 0 : 1;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "rescue-levels: %s\n", error.what());
    return 1;
  }
}

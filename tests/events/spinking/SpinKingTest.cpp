/*
 * Exercises the SpinKing event from the draw of a spin to the payment of its prize, partly through
 * the handler and partly through its window. Most tests join with given event data, then spin,
 * play a level or edit saved data, and compare the bank, the purse and the symbols on the reels.
 * ComeBack stands for a killed and restarted game, so whatever is checked after it must have been
 * saved. The outcome of a spin is forced through static members of the slot machine, which have to
 * be set before the tap that spins.
 */
#include "app/player/KeystashX.h"
#include "app/player/Prefs.h"
#include "engine/data/Random.h"
#include "engine/ui/layout/Grid.h"
#include "events/frame/kit/PetCardRewards.h"
#include "events/spinking/SpinKingEventHandler.h"
#include "events/spinking/SpinKingEventUIController.h"
#include "events/spinking/SpinKingReelsController.h"
#include "tests/events/board/GoalTest.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/events/frame/PlayedEventTest.h"
#include "words/board/Cell.h"

#include <algorithm>

namespace {

using enum SpinKingSlotMachine::SpinKingSymbol;
using PayLine = std::vector<SpinKingSlotMachine::SpinKingSymbol>;

class SpinKingTest : public GoalTest {
 protected:
  // Clearing the answer here rather than at the end of a test also covers a failed assertion, so
  // no later test meets these pets.
  ~SpinKingTest() override { PetCardRewards::Provider().answer = nullptr; }

  static SpinKingEventHandler& king() { return *SpinKingEventHandler::Instance; }
  // ibs is the number of spins that the bank starts with.
  static constexpr std::string_view kFiveSpins = R"({"economy": {"ibs": 5}})";
  // The game is chosen before the level begins, and the event is started last, on top of both.
  void Join(std::string_view data = kFiveSpins, GameId game = GameId::Lexomire) {
    if (App::Game() != game) Choose(game);
    Begin(41);
    Do(Concat("event SpinKing ", data));
  }
  static void OpenMachine() {
    king().OnMainMenuButtonPressed(true);
    Wait(1);
  }
  // Goes reel by reel and keeps the symbols within 5 units of their reel's own height. A reel that
  // rests on the line gives one symbol; one that gives none or two makes the comparison with three
  // symbols fail.
  static PayLine OnThePayLine() {
    PayLine shown;
    const SceneObject& window = *WGWindowManager::Instance()->CurrentWindow();
    for (const auto& reel : window.GetBelow<SpinKingReelsController>()->reels)
      for (const auto& item : reel->ScrollingItems)
        if (std::abs(item->object()->worldPosition().y - reel->object()->worldPosition().y) < 5)
          shown.push_back(item->Get<SpinKingReelSymbolItem>()->SymbolType);
    return shown;
  }
  // Gives null when no piece is on the board. Callers ask again after each word, because the piece
  // moves or disappears.
  static CellThing* Piece() {
    const auto things = CellThing::AllOnBoard();
    return things.empty() ? nullptr : things.front();
  }
  // Solves the first hidden line that does not run through the piece's cell, so that the piece is
  // passed over and not won. There must be a piece, as its cell is read for each hidden line.
  // False means that no such line is left.
  static bool FindAnotherWord() {
    for (const LineWord* const line : board().lines) {
      if (line->isShown || line->Has(Piece()->cell())) continue;
      board().CheckAnswer(line->answer);
      Wait(0.1);
      return true;
    }
    return false;
  }
};

TEST_F(SpinKingTest, DrawsMatchTheirWeightsAndThePayLineShowsThem) {
  // Rows are looked up by SpinType, so they must keep the order of that enum. A row holds the
  // weight, the symbol and how many reels show it on the middle row.
  const struct {
    int thousands;
    SpinKingSlotMachine::SpinKingSymbol symbol;
    int reels;
  } expected[] = {{10, NON, 0},        {20, BIG_COIN, 1},   {8, BIG_COIN, 2},   {3, BIG_COIN, 3},
                  {20, SMALL_COIN, 1}, {10, SMALL_COIN, 2}, {4, SMALL_COIN, 3}, {10, APPLE, 3},
                  {3, CARD, 3},        {1, FOOD, 3},        {0, GEM, 3}};
  // A fixed seed repeats the same draws, so the bounds below cannot fail by chance from run to
  // run.
  Random().Seed(1);
  int drawn[std::size(expected)] = {};
  // The weights add up to 89, so a kind with weight 10 is expected 10,000 times.
  for (int i = 0; i < 89'000; ++i) {
    const SpinKingSlotMachine::SpinType type = SpinKingSlotMachine::CreateSpinOutCome().SType;
    ++drawn[type];
    PayLine line;
    for (const auto& reel : SpinKingSlotMachine::ReelData)
      line.push_back(reel[SpinKingSlotMachine::middleRow]);
    const auto [thousands, symbol, reels] = expected[type];
    ASSERT_EQ(std::ranges::count(line, symbol), reels) << type;
    // Both coins are counted together, so a line with two big coins may not hold a stray small
    // one, and a line that pays something else holds no coin at all.
    ASSERT_EQ(std::ranges::count(line, BIG_COIN) + std::ranges::count(line, SMALL_COIN),
              symbol <= SMALL_COIN ? reels : 0);
    // Three equal symbols would look like a win that is not paid.
    ASSERT_TRUE(type != SpinKingSlotMachine::NoReward || std::ranges::count(line, line[0]) < 3);
  }
  for (size_t type = 0; type < std::size(expected); ++type) {
    const double mean = 1000 * expected[type].thousands;
    // The bound is about four standard deviations: 10,000 may be off by 400, while gems, with
    // weight 0, may not come even once.
    EXPECT_NEAR(drawn[type], mean, 4 * std::sqrt(mean)) << type;
  }
}

TEST_F(SpinKingTest, WithoutPetsNothingIsWonForThem) {
  Join(R"({"progress": {"spins": 200}})");
  ASSERT_FALSE(PetCardRewards::OfThisGame());
  // The bank holds just the 200 spins made here. With weights of 3 and 1 out of 89, cards and food
  // would turn up about nine times if they were not held back.
  for (int i = 0; i < 200; ++i) {
    const SpinKingSlotMachine::SpinType type = king().Spin().SType;
    ASSERT_TRUE(type != SpinKingSlotMachine::Cards && type != SpinKingSlotMachine::Food);
  }
}

TEST_F(SpinKingTest, SpinAfterSpinTheReelsShowWhatIsPaid) {
  // Local classes cannot capture, so the log they write to is static, and for that reason it is
  // emptied before use.
  static std::string given;
  struct Counter : PetCardCounter {
    void Setup(std::string_view pet) override { given += Concat(pet, " shown, "); }
    void PlayGain(int amount, SceneObject*) override { given += Concat(amount, " flies"); }
  };
  static const struct : PetCardRewards {
    std::string GetRandomPet() const override { return "Rex"; }
    void RewardPetCards(int amount, std::string_view pet, std::string_view source, std::string_view,
                        const Json& facts) const override {
      given += Concat(amount, " for ", pet, ", ");
      App::Player()->TrackNonCoinReward(source, {}, "Cards", ToText(amount), facts);
    }
    void Show(const Cards&, SceneObject&, Action) const override {}
    PetCardCounter* MakeCounter(SceneObject& on) const override { return on.Add<Counter>(); }
  } pets;
  given.clear();
  PetCardRewards::Provider().answer = []() -> const PetCardRewards* { return &pets; };
  Join();
  OpenMachine();
  Player& player = *App::Player();
  const auto spin = [&](SpinKingSlotMachine::SpinType type,
                        SpinKingSlotMachine::SpinKingSymbol symbol) {
    SpinKingSlotMachine::hackSpinType = type;
    Do("tracked");
    Tap("Spin");
    // The symbols are read once the reels have had time to stop; the payment gets the 5 seconds
    // after that.
    Wait(2.3);
    EXPECT_EQ(OnThePayLine(), PayLine(3, symbol));
    Wait(5);
    EXPECT_TRUE(std::ranges::any_of(Lines("tracked"), [](const Json& event) {
      return Contains(event.Write(), Concat("\"Spin Balance\":", king().BankedSpins()));
    })) << type;
  };
  const Decimal coins = Coins();
  const int apples = player.stars(), food = player.food(), gems = player.gems();
  spin(SpinKingSlotMachine::BigCoin3, BIG_COIN);
  spin(SpinKingSlotMachine::Apples, APPLE);
  spin(SpinKingSlotMachine::Cards, CARD);
  spin(SpinKingSlotMachine::Food, FOOD);
  // The amount set here is the 3 by which the gems rise below.
  SpinKingSlotMachine::SpinResult = {SpinKingSlotMachine::Gems, 3};  // the table has none
  spin(SpinKingSlotMachine::Gems, GEM);
  // The order matters: the counter appears with the old state, then the cards are given, then the
  // gain flies to it.
  EXPECT_EQ(given, "Rex shown, 1 for Rex, 1 flies");
  EXPECT_EQ(Coins(), coins + 20);
  EXPECT_EQ(player.stars(), apples + 15);
  EXPECT_EQ(player.food(), food + 1);
  EXPECT_EQ(player.gems(), gems + 3);
  // The five spins have emptied the bank, so this tap offers the level instead, and span stays at
  // 5.
  Tap("Spin");
  Wait(0.5);
  EXPECT_EQ(Text("Empty/Play"), "LEVEL 41");
  EXPECT_EQ(king().span, 5);
}

TEST_F(SpinKingTest, APrizeIsPaidOnceWhenTheWindowClosesOrTheGameIsKilled) {
  Join();
  const Decimal before = Coins();
  SpinKingSlotMachine::hackSpinType = SpinKingSlotMachine::BigCoin3;
  OpenMachine();
  Tap("Spin");
  // The window closes right after the tap, before the reels can show the prize.
  CloseWindows();
  Wait(3);
  EXPECT_EQ(Coins(), before + 20);
  EXPECT_EQ(Text("Coins"), ToText(before + 20));
  OpenMachine();
  Do("offline on");
  Tap("Spin");
  Wait(0.2);
  Do("offline off");
  // The first return pays what the kill cut off; the second shows that it is not paid again.
  ComeBack();
  ComeBack();
  EXPECT_EQ(Coins(), before + 40);
  // Five spins less the two that were made: a kill neither returns a spin nor takes another.
  EXPECT_EQ(king().BankedSpins(), 3);
}

TEST_F(SpinKingTest, SpinsWithoutIdsAreNotThoseThatWereUsed) {
  Join(R"({"economy": {"ibs": 3}, "progress": {}})");
  for (int i = 0; i < 2; ++i) king().Spin();
  const std::string key = "spin_king_progress";
  // Two of three spins are used, so one is left. Raising only the saved number to 4 adds spins
  // that have no ids, and all 4 must count, not 4 less the 2 used.
  Prefs::SetJson(key, Prefs::GetJson(key).Set("spins", 4));
  ComeBack();
  EXPECT_EQ(king().BankedSpins(), 4);
}

TEST_F(SpinKingTest, BadDataGiveTheDefaults) {
  Join();
  // A bank above its maximum is kept, as in 15/10. An ibs of 0 is a valid empty bank, whereas an
  // mbs of 0 falls back to 10, as do values of a wrong type.
  for (const auto& [data, bank] :
       {std::pair("{}", "5/10"),
        {R"({"progress": {}})", "5/10"},
        {R"({"progress": {"spins": 15, "span": 3}})", "15/10"},
        {R"({"economy": {"ibs": 0, "mbs": 0, "ems": 0}, "progress": {}})", "0/10"},
        {R"({"economy": {"ibs": [], "mbs": "x"}, "progress": {}})", "5/10"}}) {
    Do(Concat("event SpinKing ", data));
    EXPECT_EQ(king().GetProgressBar()->text, bank) << data;
    EXPECT_TRUE(king().isActive()) << data;
  }
}

TEST_F(SpinKingTest, ThePieceMovesOutlivesAKillAndIsWonOnceOnTheCrossword) {
  Join(kFiveSpins, GameId::Pocketril);
  Play();
  // The piece has to be there before the word and still be there after it, now moved on.
  ASSERT_TRUE(Piece() && FindAnotherWord() && Piece());
  const SceneObject& grid = *board().object();
  // A piece hung into the grid as a child would take a place of its own and shift the cells after
  // it.
  EXPECT_EQ(std::ssize(grid.children()) % grid.Get<Grid>()->columns(), 0) << "it holds only cells";
  const int line = Piece()->lineIndex(), cell = Piece()->cellIndex();
  EXPECT_GT(cell, 0);
  EXPECT_EQ(Prefs::GetInt("spin_letter_index"), cell);
  ComeBack();
  Play();
  ASSERT_TRUE(Piece());
  EXPECT_EQ(std::pair(Piece()->lineIndex(), Piece()->cellIndex()), std::pair(line, cell));
  board().CheckAnswer(Piece()->line()->answer);
  // The kill comes a tenth of a second after the word, so the win must already be saved by then.
  Wait(0.1);
  ComeBack();
  Play();
  EXPECT_FALSE(Piece());
  // The five spins at the start and the one from the piece, counted once.
  EXPECT_EQ(king().BankedSpins(), 6);
}

TEST_F(SpinKingTest, ALostPieceStaysLost) {
  Join();
  Play();
  ASSERT_TRUE(Piece());
  const LineWord& line = *Piece()->line();
  // With each cell but the first opened by hints, the next word leaves the piece no hidden cell to
  // move to.
  for (size_t i = 1; i < line.cells.size(); ++i) line.cells[i]->ShowHint();
  ASSERT_TRUE(FindAnotherWord());
  EXPECT_FALSE(Piece());
  // The fallback is true, so only a stored false passes.
  EXPECT_FALSE(KeystashX::GetBool("spin_piece_lost", true));
  ComeBack();
  Play();
  EXPECT_FALSE(Piece());
}

TEST_F(SpinKingTest, AFullBankTagsItsOwnButtonAndCallsEveryFifthLevel) {
  Join(R"({"progress": {"spins": 10}})");
  Play();
  Wait(1);
  // With 10 of 10 spins banked there is no room for another, so the board gets no piece.
  EXPECT_FALSE(Piece());
  EXPECT_TRUE(Sees("SpinTag/Max") && Sees("SpinTag/Full"));
  std::vector<int> opened, explained;
  // Levels are completed by direct calls, without playing. The window opens at 41 and again five
  // levels later, and the explanation comes with the first opening only.
  for (int level = 41; level <= 46; ++level) {
    App::Player()->SetLevel(level);
    king().OnLevelComplete(1);
    Wait(0.5);
    if (Shows("WGSpinKingSlotPopup")) opened.push_back(level);
    if (Sees("FirstSpin")) explained.push_back(level);
    CloseWindows();
  }
  EXPECT_EQ(opened, std::vector({41, 46}));
  EXPECT_EQ(explained, std::vector({41}));
  Do("event none");
  Wait(1);
  EXPECT_FALSE(Sees("SpinTag/Max"));
}

using SpinKingPlayedTest = PlayedEventTest;

TEST_F(SpinKingPlayedTest, ASpinIsWonInALevelAndSpentThroughAKill) {
  const auto openMachine = [&] {
    Run({"wait 3", "tap Events/Event", "until Slot/Spin", "wait 1"});
  };
  Meet("SpinKing", 41);
  Run({"tap Play", "until SpinPiece"});
  // A piece may run off its line; the next level has another.
  for (int words = 0; words < 80 && game->Number("StripEvents/EventButton") != 16; ++words)
    Run({"solve 1", "wait 1"}), Does("on");
  // The game starts anew, so the 16 must come from what was saved when the piece was won.
  Start();
  openMachine();
  EXPECT_EQ(game->Text("Bank"), "16/18");
  // The restart falls while the reels still turn; the spin is already taken from the bank, 16 to
  // 15.
  Do({"tap Slot/Spin", "wait 0.2"});
  Start();
  openMachine();
  EXPECT_EQ(game->Text("Bank"), "15/18");
}

// Pins the field names of the saved record, since a renamed field would no longer find its value
// in records that players already have.
TEST(SpinKingRecord, KeepsItsForm) {
  ExpectOwnKept<SpinKingEventHandler>(
      R"({"spins":4,"span":12,"due":3,"amount":25,"due_by":"a spin"})");
}

}  // namespace

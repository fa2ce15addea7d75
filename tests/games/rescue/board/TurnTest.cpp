// Turns and power-ups on the pet-rescue board, by taps.

#include "app/player/Prefs.h"
#include "device/notifications/WGGenericNotificationsManager.h"
#include "engine/scene/Resources.h"
#include "engine/ui/graphics/Image.h"
#include "games/rescue/board/PWQGameUIResizer.h"
#include "games/rescue/tiles/PWQHintPickerTile.h"
#include "tests/games/rescue/board/BoardTest.h"

namespace Pawlexa {
namespace {

using TurnTest = BoardTest;

TEST_F(TurnTest, OnlyAWordCanBeSubmittedAndATapTakesItBackFromThere) {
  Lay({"cars*", "etb#n%", "qwiolmpd"});
  // The B is in a crate and the N under a web, so neither tap selects anything: the word below
  // begins with the C.
  Touch(1, 2);
  Touch(1, 3);
  Spell("ca");
  EXPECT_EQ(Board().SelectedWord(), "CA");
  EXPECT_FALSE(Sees("Submit"));
  EXPECT_TRUE(Sees("Blank1") && Sees("TooShort") && !Sees("Blank2"));
  Spell("rts");
  EXPECT_TRUE(Sees("Submit"));
  EXPECT_FALSE(Sees("TooShort"));
  // Nine letters are the limit. CARTS leaves room for four more, so the L is not taken.
  Spell("qwiol");
  EXPECT_EQ(Board().SelectedWord(), "CARTSQWIO");
  EXPECT_FALSE(Sees("Submit"));
  // This is the T of CARTS, and it goes together with all that was tapped after it.
  Touch(1, 1);
  Wait(0.6);
  EXPECT_EQ(Board().SelectedWord(), "CAR");
  EXPECT_TRUE(Sees("Submit"));
  Tap("Word/WordLetter");
  Wait(0.6);
  EXPECT_LT(Board().SelectedWord().size(), 3u);
  EXPECT_FALSE(Sees("Submit"));
}

TEST_F(TurnTest, TheNextWordIsTakenWhileTheTurnStillRests) {
  Lay({"dogs*", "catbe", "sunrri"});
  Spell("cat");
  Tap("Submit");
  ASSERT_TRUE(Until([] { return Board().TakesLetters(); }));
  EXPECT_FALSE(Board().AllowUserInput());
  Spell("dogs");
  // Row 3 is the S, which was just selected, so this tap takes it back.
  Touch(0, 3);
  Wait(0.2);
  EXPECT_EQ(Board().SelectedWord(), "DOG");
  EXPECT_FALSE(Board().AllowUserInput()) << "a letter that is taken back does not end the turn";
  Tap("Submit");
  Settle();
  EXPECT_EQ(Column(0), "s*");
  EXPECT_EQ(Column(1), "be");
}

TEST_F(TurnTest, LettersTappedWhileAColumnRefillsAreTakenOnceItRests) {
  Lay({"dogs*", "cat", "sunrri"});
  Spell("cat");
  Tap("Submit");
  ASSERT_TRUE(Until([] { return Board().currentColumns[1]->GetLetterHeight() == 1; }));
  EXPECT_FALSE(Board().TakesLetters());
  // These are D, S, O, G and S again. They are remembered while the board takes no letters and
  // played in order later, so the second S undoes the first.
  for (const int row : {0, 3, 1, 2, 3}) Touch(0, row);
  EXPECT_EQ(Board().SelectedWord(), "");
  ASSERT_TRUE(Until([] { return Board().TakesLetters(); }));
  Frames(1);
  EXPECT_EQ(Board().SelectedWord(), "DOG") << "the S was tapped twice";
  Tap("Submit");
  Settle();
  EXPECT_EQ(Column(0), "s*");
}

TEST_F(TurnTest, AWordTakesTheWebFirstAndACrateWithIt) {
  // CAT leaves the middle column from rows 0 to 2. Beside it, the crate on row 0 goes with its
  // tile, the tile on row 1 loses its web but keeps its crate, and the E on row 2 loses its web.
  // The crate on the right is on row 3, diagonal to the T.
  Lay({"-#-#%e%dog*", "catsun", "rri-#"});
  Submit("cat");
  EXPECT_EQ(Column(0), "-#edog*");
  EXPECT_EQ(Column(1), "sun");
  EXPECT_EQ(Column(2), "rri-#") << "a corner is no neighbour";
}

TEST_F(TurnTest, OnlyTheFreeBalloonsOnTopFly) {
  Lay({"dogs*", "b!eu!m!c", "n!o%!iir!a", "h!lt"});
  Submit("cat");
  EXPECT_EQ(Column(1), "b!e");
  EXPECT_EQ(Column(2), "n!o%!ii");
  EXPECT_EQ(Column(3), "h!l");
  EXPECT_TRUE(Board().isPlaying);
}

TEST_F(TurnTest, EscapedPetsAreBroughtBackAndTheTurnGoesOn) {
  // CAT takes the letter under each pet, which leaves a balloon on top of all three columns, so
  // every pet flies off.
  Lay({"eo!c*", "s!a*", "nu!t*", "dig"});
  const auto pets = Mode().backUpPetSpawnList;
  Submit("cat");
  EXPECT_EQ(Mode().petsEscapedList, pets) << "all have flown before the popup opens";
  Wait(2);
  EXPECT_EQ(Column(1), "") << "the turn waits";
  Tap("BringBack");
  ASSERT_TRUE(Until([] { return Board().AllowUserInput(); }));
  EXPECT_EQ(Board().PetsInPlay(), 3);
  // The first column still has its E and is not refilled. This one lost both its letters and gets
  // its two starting tiles back.
  EXPECT_EQ(Board().currentColumns[1]->GetLetterHeight(), 2);
  EXPECT_TRUE(Board().currentColumns[1]->LetterAt(0)->HasBalloon()) << "refilled as it began";
  EXPECT_TRUE(Board().isPlaying);
  EXPECT_EQ(Coins(), 250);
}

TEST_F(TurnTest, PetsThatWereBroughtBackOutliveAKillAtOnce) {
  Lay({"eo!c*", "s!a*", "nu!t*", "dig"});
  Submit("cat");
  Wait(2);
  Tap("BringBack");
  // Two frames are far too short for the turn to play on, so the payment and the pets have to be
  // saved with the tap itself.
  Frames(2);
  Restart();
  Resume();
  EXPECT_EQ(Coins(), 250);
  EXPECT_EQ(Board().PetsInPlay(), 3);
  EXPECT_EQ(Board().currentColumns[0]->GetLetterHeight(), 1) << "after the word";
  EXPECT_EQ(Board().currentColumns[1]->GetLetterHeight(), 2) << "refilled";
}

TEST_F(TurnTest, WithoutInstantFailTheLevelIsLostOnlyWhenNoPetIsLeft) {
  Lay({"e!c*", "dog*", "at"});
  PWQGameUIController::HACK_InstantFailEscape = false;
  Submit("cat");
  EXPECT_TRUE(Board().isPlaying);
  // Touched by place, because refilled columns may hold another D, O or G that Spell could pick.
  Touch(1, 0);
  Touch(1, 1);
  Touch(1, 2);
  ASSERT_EQ(Board().SelectedWord(), "DOG");
  Tap("Submit");
  Tap("BringBack");
  ASSERT_TRUE(Until([] { return Board().AllowUserInput(); }));
  EXPECT_EQ(Board().PetsInPlay(), 1);
}

TEST_F(TurnTest, TheReminderNamesAWordUnderTheLowestPet) {
  // One pet sits on five letters and the other on three, so ZOO is named although CAT can be
  // spelled too.
  Lay({"catqq*", "zoo*"});
  EXPECT_EQ(WGGenericNotificationsManager::LastNextWord(), "ZOO");
}

TEST_F(TurnTest, ARescueRefillsAndSendsTheNextPetToTheTallestColumn) {
  // The pet in the first column is rescued and the emptied column gets three new letters. The
  // extra pet lands on the five letters of the last column, and with it nobody is left to come.
  Lay({"cat*", "do", "gsune"}, 1);
  EXPECT_TRUE(Sees("MoreToCome"));
  Submit("cat");
  EXPECT_EQ(Text("Rescued"), "1/2");
  EXPECT_EQ(Column(0).size(), 3u);
  EXPECT_EQ(Column(2), "gsune*");
  EXPECT_FALSE(Sees("MoreToCome"));

  // DOG can be spelled from the second and third columns. The kill comes 0.4 seconds into its
  // turn, so the data has to be that from before the word.
  const std::string before = Board().currentData->ToJSON();
  Spell("dog");
  Tap("Submit");
  Wait(0.4);
  Restart();
  Resume();
  EXPECT_EQ(Board().currentData->ToJSON(), before) << "half a turn is never saved";
  EXPECT_EQ(Text("Rescued"), "1/2");
}

TEST_F(TurnTest, AWinComesBeforeTheBalloons) {
  // CAT frees the one pet and also uncovers the balloon on the E. The win stops the turn there:
  // the E stays, and the empty column is not refilled.
  Lay({"c*", "e!a", "t"});
  Spell("cat");
  Tap("Submit");
  EXPECT_EQ(App::Player()->level(), 31) << "and before it is seen";
  Settle();
  EXPECT_EQ(Column(1), "e!");
  EXPECT_EQ(Column(2), "");
  // A second win on a finished level must not raise the player's level again.
  Board().QAHACK_ClearLevel();
  EXPECT_EQ(App::Player()->level(), 31);
}

TEST_F(TurnTest, TheLastPetsAreCountedAsTheyComeHome) {
  Lay({"c*", "a*", "t"});
  Spell("cat");
  Tap("Submit");
  // The counter has to be caught at 1/2 before it shows 2/2, so both pets arriving in one step
  // would fail here.
  EXPECT_TRUE(Until([] { return Text("Rescued") == "1/2"; }));
  EXPECT_TRUE(Until([] { return Text("Rescued") == "2/2"; }));
}

TEST_F(TurnTest, ABoardWithoutAWordIsLostAlsoAfterAKill) {
  Lay({"qc*", "za", "xt"});
  Submit("cat");
  EXPECT_TRUE(Until([] { return Sees("\"NO MORE WORDS\""); }));
  Wait(1);
  Restart();
  // Resume will not do here, because it waits for the level's intro and taps Start, while the lost
  // level comes back with its game-over popup.
  App::getGameEcon()->dbFtuxLevel = 100000;
  Enter(SceneType::Game);
  AwaitWindow("PWQGameOverPopup");
  EXPECT_TRUE(Sees("\"NO MORE WORDS\""));
}

TEST_F(TurnTest, ALostLevelSaysWhenThereIsNoVideo) {
  PWQPlayer::Instance()->livesBalance = 1;
  Lay({"qc*", "za", "xt"});
  Submit("cat");
  ASSERT_TRUE(Until([] { return Sees("\"NO MORE WORDS\""); }));
  // The video is taken away after the level is lost, so it is the tap that finds none.
  Do("ad none");
  Tap("Stuck/Foot/Video");
  EXPECT_TRUE(Until([] { return Sees("\"TRY AGAIN LATER\""); }));
}

TEST_F(TurnTest, ARareWordThatIsLeftKeepsTheLevelGoingAndIsTheHint) {
  // CAT leaves Z, E and F, and FEZ is the one word in them.
  Lay({"zc*", "ea", "ft"});
  Spell("ca");
  EXPECT_TRUE(Sees("TooShort"));
  Touch(2, 1);
  EXPECT_FALSE(Sees("TooShort")) << "three letters are enough";
  Tap("Submit");
  Settle();
  Wait(0.5);
  EXPECT_THAT(Text("Message/Message"), testing::StartsWith("Only rare words are left"));
  // This waits for its full time, since it succeeds by the popup staying away.
  EXPECT_FALSE(Until([] { return Sees("\"NO MORE WORDS\""); }));
  std::string hint;
  EXPECT_TRUE(Mode().OnHintClicked({}, hint));
  EXPECT_EQ(hint, "FEZ");
}

TEST_F(TurnTest, LettersThatFallTogetherBadlyChangePlacesButNotTheTappedOne) {
  // The list is written before the board is laid, so that HEN counts as ugly when the board checks
  // its rows.
  WriteResource("words/lists/en/slurs.txt", "HEN\n");
  // Once CAT is gone, H, E and N fall side by side on the ground. The E is tapped meanwhile and
  // has to stay selected where it is, so other letters have to move.
  Lay({"ch*", "ae", "tn", "dogs"});
  Spell("cat");
  Tap("Submit");
  Touch(1, 0);
  Settle();
  Frames(1);
  EXPECT_EQ(Board().SelectedWord(), "E");
  const std::string row = Concat(Column(0)[0], Column(1)[0], Column(2)[0]);
  EXPECT_NE(row, "hen");
  // All seven letters are still there, and the loop below checks that each tile shows the letter
  // the data has for it.
  EXPECT_EQ(Board().currentData->CharCount(false), CountLetters("hendogs"));
  for (int id = 0; id < 3; ++id)
    EXPECT_EQ(Board().currentColumns[id]->LetterAt(0)->myCharacter(), Column(id)[0]);
}

TEST_F(TurnTest, TheHintKeepsTheSelectedTiles) {
  Lay({"zo*", "qo", "oq"});
  // The O of the last column is tapped before the Z. The hint puts the letters in order but keeps
  // this very tile as its first O, and adds just the missing one.
  Touch(2, 0);
  Touch(0, 0);
  Tap("Hint");
  ASSERT_EQ(Board().SelectedWord(), "ZOO");
  EXPECT_EQ(Board().currentSelectedTiles[1], Board().currentColumns[2]->LetterAt(0));
  Tap("Hint");
  EXPECT_EQ(Coins(), 440) << "none is sold while a word stands";
}

TEST_F(TurnTest, AHintNeverSendsAPetAway) {
  // The T in the first column lies on a balloon, and using it would let the pet fly. The hint
  // therefore drops the selected T and takes the one in the last column.
  Lay({"qq!t*", "ca", "tz"});
  Touch(0, 2);
  Tap("Hint");
  Tap("Submit");
  Settle();
  EXPECT_EQ(Column(0), "qq!t*") << "the T that was selected holds the balloon down";

  // Now the only T is the one that holds the balloon, so CAT is ruled out and nothing is sold. The
  // board is the same one, so the coins carry over from the first part.
  Lay({"qq!t*", "ca", "zz"});
  Tap("Hint");
  Wait(0.5);
  EXPECT_THAT(Text("Message/Message"), testing::StartsWith("No word is safe here"));
  EXPECT_EQ(Board().SelectedWord(), "");
  EXPECT_EQ(Coins(), 440) << "only the first was sold";
}

TEST_F(TurnTest, APaidHintStaysHisUntilItsWordIsPlayed) {
  Lay({"zo*", "qo", "oq", "catcat"}, 3);
  Tap("Hint");
  const std::string word = Board().SelectedWord();
  ASSERT_GE(word.size(), 3u);
  // Taking the word back does not use up the hint, so the button offers it again for nothing.
  Tap("Word/WordLetter");
  Wait(0.6);
  EXPECT_EQ(Text("PowerUps/Hint"), "FREE");
  Tap("Hint");
  EXPECT_EQ(Board().SelectedWord(), word) << "after a slip";
  Tap("Refresh");
  Settle();
  Tap("Hint");
  EXPECT_GE(Board().SelectedWord().size(), 3u) << "new letters may have taken its word";
  // 60 for the hint and 60 for the letters: the two later taps on Hint were free.
  EXPECT_EQ(Coins(), 380) << "a hint and new letters";
  Tap("Submit");
  EXPECT_EQ(Text("PowerUps/Hint"), "60") << "what a tap would cost, also while it is played out";
  Settle();
  Tap("Hint");
  // The paid word has been played, so this hint is a new sale.
  EXPECT_EQ(Coins(), 320);
}

TEST_F(TurnTest, APaidHintIsAnotherWordWhenANewVersionLacksItsWord) {
  Lay({"zo*", "qo", "catcat", "catcat"}, 3);
  Tap("Hint");
  // Puts a word that is not in the lists where the paid one was kept. The board has to come up
  // without it and still owe the player a hint.
  Prefs::SetString(Board().kHintedWordKey, "OZQ");
  Restart();
  Resume();
  Submit("cat");
  EXPECT_EQ(Text("PowerUps/Hint"), "FREE");
  Tap("Hint");
  EXPECT_GE(Board().SelectedWord().size(), 3u);
  EXPECT_EQ(Coins(), 440);
}

TEST_F(TurnTest, APowerUpTappedWhileATurnIsPlayedOutComesOnce) {
  Lay({"dogs*", "catbe", "sunrri"});
  Spell("cat");
  Tap("Submit");
  Wait(0.3);
  // All three taps fall into the turn that is being played out. They are kept as one request, and
  // nothing is paid until it starts.
  for (int taps = 0; taps < 3; ++taps) Tap("Refresh"), Wait(0.1);
  EXPECT_EQ(Coins(), 500);
  ASSERT_TRUE(Until([] { return Coins() < 500; }));
  // This tap comes while the new letters are being shown, and it must not buy a second set.
  Tap("Refresh");
  Settle();
  Wait(1);
  EXPECT_EQ(Coins(), 440);
}

TEST_F(TurnTest, AnotherPowerUpTappedWhileOneShowsComesAfterIt) {
  Lay({"dogs*", "catbe", "sunrri"});
  Tap("Refresh");
  // The refresh was paid for at its tap, but the hint waits its turn and is paid for when it
  // comes.
  Wait(0.3);
  Tap("Hint");
  EXPECT_EQ(Coins(), 440);
  Settle();
  Wait(1);
  EXPECT_EQ(Coins(), 380);
  EXPECT_GE(Board().SelectedWord().size(), 3u);
}

TEST_F(TurnTest, APaidHintIsThereAgainAfterAKillUntilAWordIsPlayed) {
  Lay({"zo*", "qo", "oq"});
  Tap("Hint");
  ASSERT_EQ(Board().SelectedWord(), "ZOO");
  Frames(2);
  // The second kill shows that restoring the word does not use up the hint.
  for (int kills = 0; kills < 2; ++kills) {
    Restart();
    Resume();
    EXPECT_EQ(Board().SelectedWord(), "ZOO");
  }
  EXPECT_EQ(Coins(), 440);
}

TEST_F(TurnTest, BoughtLettersAndColumnsOutliveAKillAtOnce) {
  Lay({"q%-#qq*", "cat", "qq", "qq", "qq", "qq"});
  Tap("Refresh");
  Frames(2);
  const std::string refreshed = Board().currentData->ToJSON();
  Restart();
  Resume();
  EXPECT_EQ(Board().currentData->ToJSON(), refreshed);
  // Tiles under a web or in a crate keep what they have; the free ones get new letters.
  EXPECT_THAT(Column(0), testing::StartsWith("q%-#"));
  EXPECT_NE(Column(2), "qq");

  Tap("AddColumn");
  Frames(2);
  Restart();
  Resume();
  // The six columns became seven, so the new one has index 6. It comes with four letters and costs
  // 60 like the refresh.
  EXPECT_EQ(Column(6).size(), 4u);
  EXPECT_EQ(Coins(), 380);
  EXPECT_EQ(PWQGameUIController::NewColumnsUsed(), 1);
  Board().OnAddColumnClicked();
  EXPECT_EQ(Board().currentColumns.size(), 7u);
  EXPECT_EQ(Coins(), 380) << "there is no room for an eighth";
}

TEST_F(TurnTest, TilesShrinkInProportionToFitTheTallestColumn) {
  Lay({"cat*"});
  const PWQGameUIResizer& fitter = *PWQGameUIResizer::Instance();
  EXPECT_EQ(fitter.CurrentTileSize(), (Vec2{148, 152}));
  // Eleven letters do not fit at full size. The height of the safe area is shared out among them,
  // and the width shrinks by the same factor.
  Lay({"catsanddogs*"});
  const Vec2 size = Board().currentColumns[0]->myTiles[10]->object()->size();
  EXPECT_NEAR(size.y * 11, fitter.contentSafeAreaTransform->height(), 0.1);
  EXPECT_NEAR(size.x / size.y, 148.0 / 152, 0.001);
}

TEST_F(TurnTest, ATileFromBelowLiftsTheOthersWithTheirCovers) {
  Lay({"ca!t*", "do"});
  PWQGameColumn& column = *Board().currentColumns[0];
  auto* const tile = SceneObject::Copy(Board().PWQTile, column.object())->Get<PWQLetterTile>();
  tile->SetLetter('s');
  column.AddTileBottom(tile);
  Wait(0.5);
  // The balloon was on row 1 and is now on row 2, still with its A. The loop then checks that the
  // tiles on the screen moved up as well.
  EXPECT_EQ(Column(0), "sca!t*");
  for (size_t i = 0; i < column.myTiles.size(); ++i)
    EXPECT_NEAR(column.myTiles[i]->object()->position().y, column.SlotHeight(i), 0.1) << i;
}

TEST_F(TurnTest, ASelectedWordReplacesTheSelectionAndPassesOverCoveredTiles) {
  // The C in the first column is under a web, so the word uses the one in the second. That web
  // then goes because the word's A lay beside it.
  Lay({"c%dog*", "ac", "t"});
  Spell("do");
  Board().SelectWord("CAT");
  Tap("Submit");
  Settle();
  EXPECT_EQ(Column(0), "cdog*");

  Lay({"dog*", "cat"});
  // There is no Z or E on this board. Both are logged and left out, and what remains is too short
  // to submit.
  Board().SelectWord("DOZE");
  EXPECT_TRUE(Logged("Cannot find tile that contains letter z"));
  EXPECT_TRUE(Logged("Cannot find tile that contains letter e"));
  EXPECT_FALSE(Sees("Submit"));
}

TEST_F(TurnTest, RemovingEmptyColumnsClosesTheRanks) {
  // The three columns that are left get the ids 0 to 2, so the last one is column 2 below, and
  // neighbours stand 153 apart.
  Lay({"dog*", "", "ca", "", "t-#su"});
  Board().StartRoutine(Board().RemoveEmptyColumns());
  Wait(0.3);
  ASSERT_EQ(Board().columnParent->children().size(), 3u);
  const auto x = [](int id) { return Board().currentColumns[id]->object()->position().x; };
  EXPECT_NEAR(x(2) - x(0), 2 * 153, 0.1);
  Submit("cat");
  // The T lay under the crate, so the crate and its tile go with it. That works only if the
  // renumbered columns still know their neighbours.
  EXPECT_EQ(Column(2), "su");
}

TEST_F(TurnTest, APetThatRunsAwayLeavesTheScreenAlongTheGround) {
  Lay({"dog", "sun", "eel", "hen", "ant", "owl", "cat*"});
  // The pet starts on the last of seven columns and has to run past the left edge of the screen,
  // so it crosses the whole board.
  PWQPetTile& pet = *Board().currentColumns[6]->GetPetTile();
  const float ground = Board().currentColumns[6]->LetterAt(0)->object()->worldPosition().y;
  pet.object()->SetParent(Board().petAnimationTransform);
  Board().StartRoutine(pet.RunAway());
  Wait(5);
  EXPECT_EQ(Column(6), "cat");
  EXPECT_NEAR(pet.object()->worldPosition().y, ground, 1);
  EXPECT_LT(pet.object()->worldPosition().x, Board().columnParent->worldPosition().x - 540 - 88);
}

TEST_F(TurnTest, ASpawnedBalloonCoversTheOneThatItCopies) {
  Lay({"ca!t*"});
  const PWQGameColumn& column = *Board().currentColumns[0];
  SceneObject* const layer = Board().petAnimationTransform;
  column.LetterAt(0)->SpawnBalloon(layer);
  // The C has no balloon, so there is nothing to copy and the layer stays empty.
  EXPECT_FALSE(layer->child(0));
  column.LetterAt(1)->SpawnBalloon(layer);
  Frames(2);
  ASSERT_TRUE(layer->child(0));
  const SceneObject* const original = column.LetterAt(1)->balloon->object();
  EXPECT_NEAR(layer->child(0)->worldPosition().x, original->worldPosition().x, 0.1);
  EXPECT_NEAR(layer->child(0)->worldPosition().y, original->worldPosition().y, 0.1);
  EXPECT_NEAR(layer->child(0)->height(), original->height(), 0.1);
}

TEST_F(TurnTest, APickerTileTellsItsPlaceUnlessItIsFadedOut) {
  Lay({"cat*"});
  const Vec2 place = Board().currentColumns[0]->LetterAt(1)->object()->worldPosition();
  auto* const picker = SceneObject::Copy(Resources::Template("games/rescue/board/HintPickerTile"),
                                         Board().petAnimationTransform)
                           ->Get<PWQHintPickerTile>();
  std::vector<TilePlace> picked;
  // The picker lies exactly over the A on row 1, so a tap there reaches whichever of the two takes
  // input.
  picker->Setup(place, 'a', 0, 1, {picker, [&](int id, int row) { picked.push_back({id, row}); }});
  picker->ToggleHighlight(true);
  Wait(0.6);
  EXPECT_EQ(Text("HintPickerTile/Letter"), "A");
  EXPECT_EQ(picker->highlight->alpha(), 1);
  Touch(0, 1);
  picker->ToggleFade(false);
  Wait(0.6);
  Touch(0, 1);
  // There is still one entry: the faded tile let the second tap through.
  EXPECT_EQ(picked, (std::vector<TilePlace>{{0, 1}}));
  EXPECT_EQ(Board().SelectedWord(), "A") << "the second tap reached the board";
}

}  // namespace
}  // namespace Pawlexa

/*
 * Deals the chest's card game on a copy of its real template and picks by tapping. Deal() builds
 * the table once and reuses it for later deals; its listener notes the value and the card of each
 * pick, which the tests compare with what was tapped.
 */
#include "engine/scene/Resources.h"
#include "features/cardpick/ChestCardGame.h"
#include "features/cardpick/PickerGameButton.h"
#include "tests/support/GameTest.h"

#include <algorithm>

class ChestCardGameTest : public GameTest {
 protected:
  void Deal(const std::vector<int>& values) {
    if (!game_) {
      game_ = SceneObject::Copy(Resources::Template("features/cardpick/table"), root_)
                  ->Get<ChestCardGame>();
      game_->Show(ChestType::Silver);
      game_->picked.Add(game_.get(), [this](int value, PickerGameButton& card) {
        picks_.push_back(value);
        card_ = &card;
      });
    }
    game_->StartMinigame(values);
    Wait(2);
  }
  std::vector<int> OnTheTable() const {
    std::vector<int> values;
    for (const PickerGameButton* card : game_->object()->GetAllBelow<PickerGameButton>())
      values.push_back(card->value);
    std::ranges::sort(values);
    return values;
  }

  Ref<ChestCardGame> game_;
  Ref<PickerGameButton> card_;
  std::vector<int> picks_;
};

TEST_F(ChestCardGameTest, EachDealHasACardForEveryValueAndTakesOnePick) {
  for (const std::vector<int>& values : {std::vector{2, 3, 4}, {2, 2, 3, 3, 4, 4, 5, 6, 7}}) {
    picks_.clear();
    Deal(values);
    EXPECT_EQ(OnTheTable(), values);
    // Fewer than seven cards put this parent at 270, seven or more at 200.
    EXPECT_EQ(game_->chestRewardMultiParent->anchored().y, values.size() < 7 ? 270 : 200);
    Do("tap Card 3");
    // A pick closes the deal, so this tap must not be noted.
    Does("tap Card 2");
    EXPECT_EQ(picks_, std::vector{3});
  }
}

TEST_F(ChestCardGameTest, ExchangedCardsTurnOverWithEachOthersFaces) {
  Deal({2, 3, 4});
  Do("tap Card 2");
  game_->Exchange(*card_, 4);
  game_->StartRoutine(game_->animateReveal(card_));
  Wait(2);
  // The objects keep the names they were dealt with; only the faces are swapped.
  EXPECT_EQ(Text("Card 2/Face/Number"), "×4");
  EXPECT_EQ(Text("Card 4/Face/Number"), "×2");
  EXPECT_TRUE(card_->chosenOutline->active());
}

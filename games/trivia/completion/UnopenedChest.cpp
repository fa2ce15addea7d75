#include "games/trivia/completion/UnopenedChest.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/scene/World.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/completion/QZRLevelComplete.h"
#include "games/trivia/completion/QuizChapterGift.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/events/crazy/QZRCrazyCategoriesEventHandler.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/round/QuizReward.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>

static constexpr std::string_view kStarsKey = "qzrChestStars", kCoinsKey = "qzrChestCoins",
                                  kRunKey = "qzrChestRun";

// At the start of the game, events hear of it some seconds later.
static int openedFor = 0, starsBefore = 0;
static const ResetWith resetOpened([] { openedFor = starsBefore = 0; });

void UnopenedChest::Remember(const QZRQuizProgress& quiz, int certainCard) {
  const std::vector<int>& cards = QZREcon::Get().chestRewardMultis[quiz.myChest];
  const int least = cards.empty() ? 1 : std::ranges::min(cards);
  const QuizReward reward =
      QuizReward::Of(quiz, std::max({least, quiz.selectedMulitplier, certainCard}));
  const int times = QZRCrazyCategoriesEventHandler::BonusStarsEligable() ? 2 : 1;
  CKeystash::SetInt(kStarsKey, times * reward.stars);
  CKeystash::SetInt(kCoinsKey, reward.coins);
  openedFor = 0;
}

void UnopenedChest::Forget() {
  openedFor = Run();
  starsBefore = App::Player()->stars();
  for (const std::string_view key : {kStarsKey, kCoinsKey, kRunKey}) CKeystash::DeleteKey(key);
}

int UnopenedChest::Stars() {
  return CKeystash::GetInt(kStarsKey);
}

void UnopenedChest::CountFor(int run) {
  CKeystash::SetInt(kRunKey, run);
}

int UnopenedChest::Run() {
  return CKeystash::GetInt(kRunKey);
}

UnopenedChest::Opened UnopenedChest::TakeOpened() {
  return {std::exchange(openedFor, 0), App::Player()->stars() - starsBefore};
}

namespace {

class ChestWatch : public Component {
  void OnStart() override {
    QZRMainController& round = *QZRMainController::Instance();
    round.OnQuizComplete.Add(this, [&round](bool won, QZRQuizProgress& quiz) {
      if (!won || round.IsPlayingChallenge()) return;
      UnopenedChest::Remember(quiz);
      if (quiz.quizLevelsPlayer() && QZRLevelComplete::CompletedChapterCycle())
        QuizChapterGift::Win();
    });
  }
};

void PayLeftChest(Arrival&) {
  const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
  if (!CKeystash::HasKey(kStarsKey) || (quiz && !quiz->hasCollectedChest)) return;
  const QuizReward reward{.stars = CKeystash::GetInt(kStarsKey),
                          .coins = CKeystash::GetInt(kCoinsKey)};
  UnopenedChest::Forget();
  reward.Pay();
  if (auto* const message = MetaGame().ShowPanelryMonolith<WGMessagePopup>(false))
    message->SetupMessage(
        Localization::Localize("qzr_left_chest_upper", "YOUR CHEST"),
        Format(Localization::Localize(
                   "qzr_left_chest",
                   "You left a chest behind. Its {0} coins and {1} stars are yours!"),
               reward.coins, reward.stars),
        {true}, {Localization::Localize("ok_upper", "OK")});
}

DESCRIBE(ChestWatch, Component) {}
const SceneManager<ChestWatch> watch(kTrivia, "ChestWatch", SceneType::Game, 60);
// First, since a popup may end the list.
const StartPopup left(kTrivia, 16, PayLeftChest);

}  // namespace

/*
 * Keeps the least that a won quiz's chest can pay as a prize among the winnings. A component in
 * the game scene listens for the end of a quiz, and a win goes through Win to Remember, which
 * works out the reward and stores it. Remember can be called again with a better card and writes
 * under the same id.
 */
#include "games/trivia/completion/UnopenedChest.h"

#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/due/Winnings.h"
#include "common/Localization.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/completion/QZRLevelComplete.h"
#include "games/trivia/completion/QuizChapterGift.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/round/QZRStarsManager.h"
#include "games/trivia/round/QuizReward.h"

#include <algorithm>

static constexpr std::string_view kStars = "chest_stars";

static const Rewards::Kind chestStars(kTrivia, kStars,
                                      [](const Decimal& amount, const Rewards::Reason& reason) {
                                        QZRStarsManager::AwardStar(amount.ToInt(), reason.source,
                                                                   reason.subSource, reason.facts);
                                      },
                                      {"won_golden", "{0} #currency", "{0} #currency_s"});

static WonPrize Holding(int stars, int coins) {
  WonPrize prize{.id = std::string(UnopenedChest::kId),
                 .wonIn = Localization::Localize("qzr_left_chest_upper", "YOUR CHEST"),
                 .source = std::string(QuizReward::kStarSource),
                 .sources = {{"credits", std::string(QuizReward::kCoinSource)}}};
  prize.Add("credits", coins);
  prize.Add(kStars, stars);
  return prize;
}

void UnopenedChest::Win(QZRQuizProgress& quiz) {
  Winnings::HandOver(kId);
  Remember(quiz);
}

void UnopenedChest::Remember(QZRQuizProgress& quiz, int certainCard) {
  const std::vector<int>& cards = QZREcon::Get().chestRewardMultis[quiz.myChest];
  const int least = cards.empty() ? 1 : std::ranges::min(cards);
  // The highest of three floors counts. With cards 2, 3 and 5, a selected multiplier of 3 and no
  // certain card (0), it is 3; a certain card of 5 makes it 5. An empty card list counts as 1.
  const QuizReward reward =
      QuizReward::Of(quiz, std::max({least, quiz.selectedMulitplier, certainCard}));
  WonPrize chest = Holding(QuizReward::TimesStars() * reward.stars, reward.coins);
  // Holding sets no name, so the name of a prize already kept under this id is carried over before
  // Keep writes the new one.
  chest.name = Winnings::Find(kId).value_or(WonPrize()).name;
  Winnings::Keep(chest);
  reward.Count(quiz);
}

int UnopenedChest::Stars() {
  return Winnings::Find(kId).value_or(WonPrize()).AmountOf(kStars).ToInt();
}

class ChestWatch : public Component {
  void OnStart() override {
    QZRMainController& round = *QZRMainController::Instance();
    round.OnQuizComplete.Add(this, [&round](bool won, QZRQuizProgress& quiz) {
      if (!won || round.IsPlayingChallenge()) return;
      UnopenedChest::Win(quiz);
      // This stands below the guard, so a lost quiz or a challenge wins no chapter gift either.
      if (quiz.quizLevelsPlayer() && QZRLevelComplete::CompletedChapterCycle())
        QuizChapterGift::Win();
    });
  }
};

DESCRIBE(ChestWatch, Component) {}
static const SceneManager<ChestWatch> watch(kTrivia, "ChestWatch", SceneType::Game, 60);

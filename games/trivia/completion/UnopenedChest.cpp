#include "games/trivia/completion/UnopenedChest.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/due/FormerKey.h"
#include "app/due/Winnings.h"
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
#include "games/trivia/round/QZRStarsManager.h"
#include "games/trivia/round/QuizReward.h"

#include <algorithm>

static constexpr std::string_view kChest = "quiz_chest", kStars = "chest_stars",
                                  kRunKey = "qzrChestRun", kGiven = "qzrChestGiven",
                                  kGivenFor = "qzrChestGivenFor";

// At the start of the game, events hear of it some seconds later.
static int openedFor = 0, starsBefore = 0;
static const ResetWith resetOpened([] { openedFor = starsBefore = 0; });

static void NoteOpened() {
  openedFor = UnopenedChest::Run();
  starsBefore = App::Player()->stars();
}

static const Rewards::Kind chestStars(kTrivia, kStars,
                                      [](const Decimal& amount, const Rewards::Reason& reason) {
                                        NoteOpened();
                                        if (openedFor > 0) {
                                          CKeystash::SetInt(kGiven, amount.ToInt());
                                          CKeystash::SetInt(kGivenFor, openedFor);
                                        }
                                        QZRStarsManager::AwardStar(amount.ToInt(), reason.source);
                                      },
                                      {"won_golden", "{0} #currency_l", "{0} #currency_s"});

// ---- what it holds ----

static WonPrize Holding(int stars, int coins) {
  WonPrize prize{.id = std::string(kChest),
                 .wonIn = Localization::Localize("qzr_left_chest_upper", "YOUR CHEST"),
                 .source = std::string(QuizReward::kStarSource),
                 .sources = {{"credits", std::string(QuizReward::kCoinSource)}}};
  prize.Add("credits", coins);
  prize.Add(kStars, stars);
  return prize;
}

static const FormerKey chestLeft("1.0.0", kTrivia, "qzrChestStars", [](std::string_view stars) {
  constexpr std::string_view kCoins = "qzrChestCoins";
  Winnings::KeepNext(Holding(CKeystash::GetInt(stars), CKeystash::GetInt(kCoins)));
  CKeystash::DeleteKey(kCoins);
});

static WonPrize LeastIn(const QZRQuizProgress& quiz, int certainCard = 0) {
  const std::vector<int>& cards = QZREcon::Get().chestRewardMultis[quiz.myChest];
  const int least = cards.empty() ? 1 : std::ranges::min(cards);
  const QuizReward reward =
      QuizReward::Of(quiz, std::max({least, quiz.selectedMulitplier, certainCard}));
  const int times = QZRCrazyCategoriesEventHandler::BonusStarsEligable() ? 2 : 1;
  return Holding(times * reward.stars, reward.coins);
}

void UnopenedChest::Win(const QZRQuizProgress& quiz) {
  Winnings::KeepNext(LeastIn(quiz));
  CKeystash::DeleteKey(kRunKey);
  openedFor = 0;
}

void UnopenedChest::Remember(const QZRQuizProgress& quiz, int certainCard) {
  Winnings::Keep(LeastIn(quiz, certainCard));
}

void UnopenedChest::Forget() {
  NoteOpened();
  Winnings::Remove(kChest);
}

int UnopenedChest::Stars() {
  return Winnings::Find(kChest).value_or(WonPrize()).AmountOf(kStars).ToInt();
}

// ---- the championship ----

void UnopenedChest::CountFor(int run) {
  CKeystash::SetInt(kRunKey, run);
}

void UnopenedChest::HaveCounted(int run) {
  if (run == Run()) CountFor(-1);
  if (run == CKeystash::GetInt(kGivenFor)) CKeystash::SetInt(kGivenFor, -1);
}

int UnopenedChest::Run() {
  return CKeystash::GetInt(kRunKey);
}

UnopenedChest::Opened UnopenedChest::TakeOpened() {
  return {std::exchange(openedFor, 0), App::Player()->stars() - starsBefore};
}

int UnopenedChest::Unheard(int run) {
  return openedFor == 0 && run == CKeystash::GetInt(kGivenFor) ? CKeystash::GetInt(kGiven) : 0;
}

// ---- winning it ----

class ChestWatch : public Component {
  void OnStart() override {
    QZRMainController& round = *QZRMainController::Instance();
    round.OnQuizComplete.Add(this, [&round](bool won, QZRQuizProgress& quiz) {
      if (!won || round.IsPlayingChallenge()) return;
      UnopenedChest::Win(quiz);
      if (quiz.quizLevelsPlayer() && QZRLevelComplete::CompletedChapterCycle())
        QuizChapterGift::Win();
    });
  }
};

DESCRIBE(ChestWatch, Component) {}
static const SceneManager<ChestWatch> watch(kTrivia, "ChestWatch", SceneType::Game, 60);

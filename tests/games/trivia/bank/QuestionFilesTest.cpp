// Checks the questions that come with the game, as far as a program can.

#include "common/Localization.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/bank/QZRUtils.h"
#include "tests/support/GameTest.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <map>
#include <numeric>
#include <set>

namespace {

// What the question screen has room for.
constexpr size_t kLongestQuestion = 120, kLongestAnswer = 32;
// A quiz asks up to seven in a row, and none may give away the answer of a later one.
constexpr size_t kInARow = 7;

// Those of four letters and more, without accents and the "s" of a plural.
std::set<std::string> WordsOf(std::string_view text) {
  std::set<std::string> words;
  std::string word;
  for (const char c : StripAccents(ToLower(text)) + ".") {
    if (std::isalnum(static_cast<unsigned char>(c))) {
      word += c;
      continue;
    }
    if (word.ends_with('s')) word.pop_back();
    if (word.size() >= 4) words.insert(word);
    word.clear();
  }
  return words;
}

// Also another form of it, such as "fermented" of "ferment".
bool Tells(const std::set<std::string>& shown, const std::string& word) {
  return std::ranges::any_of(shown, [&word](const std::string& other) {
    const auto alike = static_cast<size_t>(std::ranges::mismatch(word, other).in1 - word.begin());
    return word == other || (alike >= 5 && alike * 4 >= std::max(word.size(), other.size()) * 3);
  });
}

class QuestionFilesTest : public GameTest, public testing::WithParamInterface<const char*> {
 protected:
  QuestionFilesTest() : GameTest(GameId::Quizline) {
    Start();
    Localization::instance()->SetCurrentLanguage(GetParam());
  }
  static QZRDataParser& bank() { return *QZRDataParser::Instance(); }

  void Check(const QuestionData& question) {
    SCOPED_TRACE(question.question);
    EXPECT_TRUE(ids_.insert(question.category + question.questionID).second);
    EXPECT_TRUE(asked_.insert(ToLower(question.question + question.answer)).second);
    EXPECT_LE(LetterCount(question.question), kLongestQuestion);
    EXPECT_GT(question.factoid.value_or("").size(), 15u);
    EXPECT_EQ(!!bank().GetQuestionImageFromID(question.category, question.questionID),
              question.questionID.starts_with("FTUXPIC"));

    std::set<std::string> answers = {ToLower(question.answer)};
    const size_t length = LetterCount(question.answer);
    size_t longer = 0, asLong = 1;
    EXPECT_LE(length, kLongestAnswer);
    for (const std::string& wrong : question.incorrectAnswers) {
      answers.insert(ToLower(wrong));
      EXPECT_LE(LetterCount(wrong), kLongestAnswer);
      longer += LetterCount(wrong) > length;
      asLong += LetterCount(wrong) == length;
    }
    EXPECT_EQ(answers.size(), 4u);
    auto& places = places_[question.questionID.starts_with("FTUXPIC")];
    for (size_t i = longer; i < std::min<size_t>(longer + asLong, 4); ++i) places[i] += 1. / asLong;
  }

  // Who always taps the longest answer, or the second longest and so on, must not win by it.
  void CheckPlaces() {
    for (const auto& [withPicture, places] : places_) {
      const double all = std::accumulate(places.begin(), places.end(), 0.);
      for (size_t i = 0; i < places.size(); ++i)
        EXPECT_NEAR(places[i] * 100 / all, 25, 4)
            << "of a hundred right answers, longest first: " << i << ", picture: " << withPicture;
    }
  }

  void CheckEcho(const QuestionData& question) {
    const std::string answer = ToLower(question.answer);
    const size_t article = answer.find(' ');
    const std::string name = article <= 3 ? answer.substr(article + 1) : answer;
    const std::set<std::string> wrong = WordsOf(Join(question.incorrectAnswers, " "));
    std::set<std::string> words = WordsOf(answer);  // that mark it among the four
    std::erase_if(words, [&wrong](const std::string& word) { return Tells(wrong, word); });
    for (size_t i = before_.size(); i > 0 && before_.size() - i < kInARow; --i) {
      const auto& [asked, answered, shown] = before_[i - 1];
      const bool given = std::ranges::all_of(
          words, [&shown](const std::string& word) { return Tells(shown, word); });
      EXPECT_FALSE(!words.empty() && given) << question.question;
      EXPECT_NE(answered, answer) << question.question;
      for (const std::string& told : {answer, name})
        if (told.size() > 4) EXPECT_THAT(asked, Not(testing::HasSubstr(told))) << question.question;
    }
    before_.push_back(
        {ToLower(question.question), answer,
         WordsOf(Concat(question.question, " ", answer, " ", question.factoid.value_or("")))});
  }

  std::set<std::string> ids_, asked_;
  struct Asked {
    std::string question, answer;
    std::set<std::string> shown;  // with the fact that follows the answer
  };
  std::vector<Asked> before_;
  // By whether there is a picture: how often the right answer is the longest, second, third, last.
  std::map<bool, std::array<double, 4>> places_;
};

TEST_P(QuestionFilesTest, EveryCategoryIsFullAndFair) {
  for (const auto& [name, level] : bank().CategoryUnlockLevels())
    EXPECT_TRUE(bank().IsValidSubCategory(name)) << name;
  for (const auto& [primary, names] : bank().getAllSubCategories()) {
    for (const std::string& name : names) {
      SCOPED_TRACE(name);
      before_.clear();
      const auto data = bank().LoadSubCategoryData(name);
      EXPECT_GE(data->questionCount(), 60);
      EXPECT_EQ(data->questionData.size(), 4u) << "difficulties";
      EXPECT_TRUE(QZRUtils::Instance()->GetCategoryIcon(name));
      if (ValueOf<QZRCategoryID>(primary)) {
        EXPECT_TRUE(bank().UnlockLevelOf(name));
      }
      for (const auto& group : data->questionData) {
        for (const QuestionData& question : group.questions) {
          EXPECT_EQ(question.category, name);
          Check(question);
          CheckEcho(question);
        }
      }
    }
  }
  CheckPlaces();
}

INSTANTIATE_TEST_SUITE_P(Languages, QuestionFilesTest, testing::Values("en", "es"));

}  // namespace

/*
 * Keeps a register of the living questions and gives the driver two commands: one lists the
 * questions without an answer, the other shows the turns of a named list.
 */
#include "app/Steps.h"

#include "engine/play/Driver.h"

#include <algorithm>

static Lasting<std::vector<const AnyQuestion*>> Questions;

AnyQuestion::AnyQuestion(std::string_view name) : name_(name) {
  // A copy comes through here too, so it has an entry of its own and counts from 0.
  Questions().push_back(this);
}

AnyQuestion::~AnyQuestion() {
  std::erase(Questions(), this);
}

std::vector<AnyQuestion::Open> AnyQuestion::Unanswered() {
  std::vector<Open> open;
  for (const AnyQuestion* question : Questions())
    if (!question->answered()) open.push_back({question->name_, question->askedInVain_});
  // Registration follows the order of static initialisation, which is not fixed across files;
  // sorting makes the list steady.
  std::ranges::sort(open, {}, &Open::name);
  return open;
}

static const DriverCommand unanswered(
    "unanswered", "",
    "the questions that no feature answers in this game, and how often they were asked",
    [](Driver&, const std::string&) {
      DriverAnswer answer;
      for (const auto& [name, asked] : AnyQuestion::Unanswered())
        answer.Add(Json().Set("question", name).Set("asked", asked));
      return answer;
    },
    DriverCommand::kFromAfar);

static const DriverCommand order(
    "order", "LIST",
    "who comes first, by order number: `order StartPopups`, `order FlowHooks.levelEnds`",
    [](Driver&, const std::string& list) {
      DriverAnswer answer;
      for (const auto& [name, number, from] : AnyPlugs::Turns(list))
        answer.Add(Json().Set("list", name).Set("order", number).Set("from", from));
      // A list without entries gives the same error as an unknown name.
      return answer.lines.empty() ? DriverAnswer::Error("there is no such list") : answer;
    },
    DriverCommand::kFromAfar);

/*
 * Lets the player choose how much to stake on the next quiz for a larger star multiplier. Each
 * button stands for one index into the cost and multiplier lists of QZREcon, which also holds the
 * current choice, so the picker keeps no copy. A tap stores the index there, and Refresh then
 * repaints the buttons and posts kChanged for whoever shows the cost. OnStart settles the choice
 * before Setup builds the row. While a paid entry waits, the choice is left alone and the row is
 * hidden.
 */
#include "games/trivia/completion/QZRStarMultiplierPicker.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/round/KeptQuiz.h"

DESCRIBE(QZRStarMultiplierButton, Component) {
  REQUIRED(myButton, displayText, selectedLook);
}
DESCRIBE(QZRStarMultiplierPicker, Component) {
  REQUIRED(buttonParent);
  FIELDS(myButtons);
  FUNCTIONS(OnServerSync);
}

void QZRStarMultiplierButton::OnCreated() {
  myButton->clicked.Add(this, &QZRStarMultiplierButton::OnClick);
}

void QZRStarMultiplierButton::Setup(std::string_view myText, Action onClickAction) {
  displayText->SetText(myText);
  doOnTap = std::move(onClickAction);
}

void QZRStarMultiplierButton::SetSelectedUI(bool selected) {
  // The chosen button takes no taps, so the same choice is not made and announced twice.
  myButton->SetInteractable(!selected);
  selectedLook->SetActive(selected);
  displayText->SetTint(selected ? Color{0.35f, 0.2f, 0, 1} : Color{1, 1, 1, 1});
}

void QZRStarMultiplierPicker::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnServerSync");
}

// One that was chosen in better days would only lead to the store.
static void LowerToWhatCanBePaid() {
  const QZREcon& econ = QZREcon::Get();
  const int chosen = econ.currentMultiplier();
  // With costs of 100, 500 and 1000, choice 2 and 600 credits, this steps down to 1. It stops at 0
  // even if that can't be paid either, so the index never turns negative.
  int choice = chosen;
  while (choice > 0 && App::Player()->credits() < econ.variableEntryCost[choice]) --choice;
  if (choice != chosen) econ.SetCurrentMultiplier(choice);
}

void QZRStarMultiplierPicker::OnStart() {
  if (!KeptQuiz::Waits(false)) {  // else the next one is paid
    // Goes back first and lowers second; the other way round, the return to the chosen multiplier
    // would undo the lowering.
    QZREcon::Get().GoBackToChosenMultiplier();
    LowerToWhatCanBePaid();
  }
  Setup();
}

void QZRStarMultiplierPicker::Setup() {
  const QZREcon& econ = QZREcon::Get();
  // The shorter list decides, so that each choice has both a cost and a multiplier: 4 costs and 3
  // multipliers make 3 choices.
  const size_t choices = std::min(econ.variableEntryCost.size(), econ.variableMultipliers.size());
  if (choices == 0) Log::Error("Error parsing variable entry cost knobs");
  // An entry that waits was paid for one of them.
  buttonParent->SetActive(
      choices > 0 && !KeptQuiz::Waits(false) &&
      GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(), econ.variableEntryUnlock));
  // Buttons beyond the choices are hidden, and choices beyond the buttons do not appear.
  for (size_t i = 0; i < myButtons.size(); ++i) {
    myButtons[i]->object()->SetActive(i < choices);
    if (i >= choices) continue;
    // The index is captured by value, since the tap comes long after the loop has ended.
    myButtons[i]->Setup(Format("{0}X", econ.variableMultipliers[i]),
                        {this, [this, i] {
                           QZREcon::Get().ChooseMultiplier(static_cast<int>(i));
                           Refresh();
                         }});
  }
  Refresh();
}

void QZRStarMultiplierPicker::Refresh() {
  // All buttons are repainted, which also releases the one chosen before.
  for (int i = 0; i < std::ssize(myButtons); ++i)
    myButtons[i]->SetSelectedUI(i == QZREcon::Get().currentMultiplier());
  // Posted on every call, also from Setup, so observers may hear it when the choice has not
  // changed.
  NotificationCenter::DefaultCenter()->PostNotification(this, kChanged);
}

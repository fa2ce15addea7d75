/*
 * Fills the menu from WordIQManager whenever it is enabled: score, badge, progress and a button
 * for each word length. A button hands its length to WordIQFoundWordsScreen, which shows the list.
 * The first time the menu opens, it also brings up the explanation by itself.
 */
#include "features/wordiq/screens/WordIQFoundWordsMenu.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/meters/ExtraProgress.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "features/wordiq/WordIQManager.h"
#include "features/wordiq/WordIQManagerUI.h"
#include "features/wordiq/screens/WordIQFoundWordsScreen.h"
#include "features/wordiq/screens/WordIQInfoPopup.h"
#include "features/wordiq/screens/WordIQMilestoneDisplay.h"
#include "ui/windows/WGFlyoutManager.h"

DESCRIBE(WordIQFoundWordsMenu, Component) {
  REQUIRED(iqStat, wordsFound, milestoneDisplay, wordsFoundProgressBar, foundWordsScreen,
           closeButton, infoButton, noWordsYet, shade);
  FIELDS(buttonIndexToLetterCounts, buttons, buttonTexts);
}

void WordIQFoundWordsMenu::OnEnabled() {
  WordIQManager* const iq = WordIQManager::Instance();
  if (!iq) return;
  iqStat->SetText(WordIQManagerUI::FormatPoints(iq->PlayerIQ()));
  milestoneDisplay->UpdateMilestoneDisplay(iq->PlayerMilestone());

  const int found = iq->GetTotalFoundWordsCount();
  // The total is cut to whole thousands for display, so 12,345 reads as 12,000. The progress bar
  // takes the same figure as its target and so agrees with the text.
  const int possible = iq->GetTotalPossibleFoundWordsCount() / 1000 * 1000;
  wordsFound->SetText(Concat(AmountText(found), " / ", AmountText(possible)));
  wordsFoundProgressBar->target = static_cast<float>(possible);
  wordsFoundProgressBar->SetCurrent(static_cast<float>(found));
  noWordsYet->SetActive(found == 0);

  for (size_t i = 0; i < buttons.size(); ++i) {
    // The three lists are matched by index: with the default lengths, button 0 stands for seven
    // letters and button 5 for two. A list of lengths or texts that is shorter than the buttons
    // makes at() throw.
    const int length = buttonIndexToLetterCounts.at(i);
    const int count = static_cast<int>(iq->GetFoundWords(length).size());
    const std::string name =
        Format(Localization::Localize("x_letter_words", "{0} Letter Words"), length);
    buttonTexts.at(i)->SetText(Format("{0} {1}/{2}", name, AmountText(count),
                                      AmountText(iq->GetPossibleWordsCount(length))));
    buttons[i]->object()->SetActive(count > 0);
  }

  if (iq->IsFtuxSeen()) return;
  // Marked as seen before the popup is asked for, so enabling the menu again does not bring it up
  // twice.
  iq->SetFtuxSeen(true);
  After(0, "info", {this, &WordIQFoundWordsMenu::ShowInfo});
}

void WordIQFoundWordsMenu::OnStart() {
  closeButton->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
  infoButton->clicked.Add(this, &WordIQFoundWordsMenu::ShowInfo);
  for (int i = 0; i < std::ssize(buttons); ++i)
    buttons[i]->clicked.Add(this, [this, i] { OnButtonClicked(i); });
}

void WordIQFoundWordsMenu::OnButtonClicked(int buttonIndex) {
  foundWordsScreen->ShowFoundWordsList(buttonIndexToLetterCounts.at(buttonIndex));
}

void WordIQFoundWordsMenu::ShowInfo() {
  LetFlyoutsPass();
  MetaGame().ShowPanelryFlyOut<WordIQInfoPopup>();
}

void WordIQFoundWordsMenu::LetFlyoutsPass() {
  // Only a menu opened as a flyout has this component. Opened as a popup, it returns here and the
  // shade stays as it is.
  auto* const flyout = Get<WGFlyoutWindow>();
  if (!flyout) return;
  shade->SetActive(true);
  flyout->TellManagers();
}

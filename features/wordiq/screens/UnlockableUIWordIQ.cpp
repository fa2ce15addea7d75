/*
 * Puts the player's score on the stage as an entry that opens the found-words menu, with a second
 * button for the explanation, and can add an item to a feature menu that leads to the same place.
 * The stage part appears only in games that support the Word IQ; after that, the player's level
 * decides whether the entry is hidden.
 */
#include "features/wordiq/screens/UnlockableUIWordIQ.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "features/wordiq/WordIQEcon.h"
#include "features/wordiq/WordIQManager.h"
#include "features/wordiq/WordIQManagerUI.h"
#include "features/wordiq/screens/WordIQFoundWordsMenu.h"
#include "features/wordiq/screens/WordIQInfoPopup.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGFeatureMenu.h"
#include "ui/stage/StagePart.h"

DESCRIBE(UnlockableUIWordIQ, WGUnlockableUIElement) {
  REQUIRED(wordIQText, infoButton);
}
static const StagePart unlockableUIWordIQPart(kWordGames, StagePart::Standing, 10,
                                              "features/wordiq/Entry",
                                              [] { return MetaGame().supportsWordIQ(); });

void UnlockableUIWordIQ::OnStart() {
  WGUnlockableUIElement::OnStart();
  infoButton->clicked.Add(this, [] { MetaGame().ShowPanelryFlyOut<WordIQInfoPopup>(); });
}

// iqButtonDisplayLevel serves both as the switch and as the level to reach, so the entry shows
// only when both tests pass.
bool UnlockableUIWordIQ::FeatureHidden() const {
  return !GameEcon::IsEnabledAndLevelMet(App::Player()->level(),
                                         WordIQEcon::Get().iqButtonDisplayLevel);
}

// Without a manager the label keeps the text it had.
void UnlockableUIWordIQ::UpdateButton() {
  if (const WordIQManager* const iq = WordIQManager::Instance())
    wordIQText->SetText(Format(Localization::Localize("word_iq_#_upper", "WORD IQ : {0}"),
                               WordIQManagerUI::FormatPoints(iq->PlayerIQ())));
}

void UnlockableUIWordIQ::OnClickUnlocked() {
  MetaGame().ShowPanelryMonolith<WordIQFoundWordsMenu>();
}

void WordIQMenuItems::SetupWordIQ(WGFeatureMenu& menu) {
  // The handler holds the menu by reference and is also bound to it, so the menu has to be alive
  // when the item is clicked.
  menu.getNewItem()->Setup({.onClickAction = {&menu, [&menu] { OnClickWordIQ(menu); }},
                            .enabled = true,
                            .itemSprite = "features/wordiq/mortarboard",
                            .featureNameText = Localization::Localize("word_iq_upper", "Word IQ")});
}

void WordIQMenuItems::OnClickWordIQ(WGFeatureMenu& menu) {
  MetaGame().ShowPanelryMonolith<WordIQFoundWordsMenu>();
  menu.Close();
}

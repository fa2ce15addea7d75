/*
 * Registers SWQEventLobbyButton in place of WGEventButton for the phrase game.
 */
#include "games/phrases/lobby/SWQEventLobbyButton.h"

#include "app/InPlaceOf.h"
#include "games/phrases/level/Phrases.h"

DESCRIBE(SWQEventLobbyButton, QuizEventButton) {}
static const InPlaceOf<WGEventButton, SWQEventLobbyButton> eventLobbyButtonCard(kPhrases);

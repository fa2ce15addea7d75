#include "games/phrases/lobby/SWQEventLobbyButton.h"

#include "app/InPlaceOf.h"
#include "games/phrases/level/Phrases.h"

static const auto described = Describe<SWQEventLobbyButton, QuizEventButton>("SWQEventLobbyButton");
static const InPlaceOf<WGEventButton, SWQEventLobbyButton> card(kPhrases);

/*
 * Offers the letter bank's log as a debug text, fetched anew at each call.
 */
#include "debug/panel/DebugText.h"
#include "social/letterbank/LetterBankEventHandler.h"

static const DebugText text("GetLetterBankLog", [] { return LetterBankEventHandler::GetLog(); });

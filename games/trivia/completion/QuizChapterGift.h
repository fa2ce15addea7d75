#pragma once
// The gift for a finished chapter: won with its last quiz, and offered until its box has been
// opened, after that quiz or by the notice in the lobby.

#include "engine/scene/Callback.h"

namespace QuizChapterGift {

void Win();
bool IsWon();
void Offer(const Action& back);  // `back` runs once its window has closed

}  // namespace QuizChapterGift

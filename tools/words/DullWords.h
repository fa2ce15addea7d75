// Sorts out what English players should not be asked for, though the game takes it: inflected forms
// of less usual words, odd short ones, and long words that make a poor wheel.
#pragma once

#include <string>

class Lexicon;

// CATS, BOXES, BERRIES; PLAYED, BAKED, PLANNED, TIED; PLAYING, BAKING, PLANNING; LONGER, LONGEST.
bool IsForm(const std::string& word, const Lexicon& english);

// Moves them to the last tier, from which no level asks for a word.
void SetDullWordsAside(Lexicon& english);

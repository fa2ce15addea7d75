// Sorts out what English players should not be asked for, though the game takes it: inflected forms
// of less usual words, and long words that make a poor wheel.
#pragma once

#include <string>

class Lexicon;

// CATS, BOXES, BERRIES; PLAYED, BAKED, PLANNED, TIED; PLAYING, BAKING, PLANNING; LONGER, LONGEST.
bool IsForm(const std::string& word, const Lexicon& english);

// Both move words to the last tier, from which no level asks for a word. Forms of less usual words
// (ACRIDER, VANNED) are fit for no game; the second adds what is only dull as a wheel.
void SetOddFormsAside(Lexicon& english);
void SetDullWordsAside(Lexicon& english);

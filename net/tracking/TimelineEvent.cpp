/*
 * Turns an event into one line of text for reading; the numbers in braces follow the order of the
 * arguments.
 */
#include "net/tracking/TimelineEvent.h"

std::string ToText(const TimelineEvent& event) {
  return Format(
      "[TimelineEvent: type: {0} gameMode: {1} word: {2} levelWord: {3} isLevelword: {4} "
      "levelWords: {5} language: {6} stamp: {7} delta: {8}]",
      event.type, event.gameMode, event.word, event.levelWord, event.isLevelWord, event.levelWords,
      event.language, event.stamp, event.delta);
}

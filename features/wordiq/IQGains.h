#pragma once
// What one completed level adds to the Word IQ.

struct IQGains {
  float levelClearPoints = 0;
  float newWordsFoundPoints = 0;

  float Total() const { return levelClearPoints + newWordsFoundPoints; }
};

#pragma once
// What `TextLayout` knows of Arabic and Hebrew: which letters run from right to left, and how an
// Arabic letter looks beside its neighbours. It is enough for names and short messages.

namespace RightToLeft {

bool Has(int letter);

// `before` and `after` are the neighbours as they were written. Nothing to see when `before` shows
// this letter, too.
int Shape(int before, int letter, int after);

}  // namespace RightToLeft

#pragma once
// Shows and hides the groups of the level-complete popup. A hidden one keeps its room but lets
// touches through; none is fine.

class FadeGroup;

void Hide(FadeGroup* group);  // at once
void FadeIn(FadeGroup* group, float seconds, float delay = 0);
void FadeOut(FadeGroup* group, float seconds, float delay = 0);
void EndFade(FadeGroup* group);  // one that still waits or runs is over at once

#pragma once
// What all screens that sell packs say.

class SceneObject;

// The button that has bought something gives way to a word of thanks, which is returned.
SceneObject* ShowThanks(SceneObject* button);

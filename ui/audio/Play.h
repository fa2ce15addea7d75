#pragma once
// Sounds and music of the running game, for whoever only wants them heard. Where the game has no
// audio, nothing happens.
//
//   PlaySound("ChestOpen");
//   PlaySound(GeneralClip::WordFound);
//   if (CurrentMusic() != MusicType::Menu) PlayMusic(MusicType::Menu);

#include "ui/audio/WGAudioDefinition.h"

#include <string_view>

// `clip` is one of a series; past its end, the last.
void PlaySound(std::string_view name, int clip = 0);
void PlaySound(GeneralClip clip, float volume = 1);
void PlaySound(ButtonClip clip, float pitch = 1, float volume = 1);
void PlayAnySound(std::string_view series, float volume = 1);  // one of them at random

void PlayMusic(MusicType type, int track = 0);
void PlayAnyMusic(MusicType type);
void FadeOutMusic();
MusicType CurrentMusic();  // what was started last

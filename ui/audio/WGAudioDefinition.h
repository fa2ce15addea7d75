#pragma once
// Which sounds and music a game has: a template named "game/GAME/GAME_AudioDefinition", read by
// WGAudioController; a game without one has "ui/audio/AudioDefinition". Clips and tracks are the
// names of files in "sounds/".

#include "engine/data/Names.h"
#include "engine/scene/Component.h"
#include "engine/sound/Clip.h"

#include <string>
#include <vector>

enum class GeneralClip {
  LevelComplete,
  ChapterComplete,
  CoinDeposit,
  CoinCollect,
  WordFound,
  WordIncorrect,
  WordExist,
  ExtraWordFound,
  ExtraWordExist,
  UseHint,
  ShuffleWords,
  SelectLevel,
  ShowChapters,
};
ENUM_NAMES(GeneralClip, LevelComplete, ChapterComplete, CoinDeposit, CoinCollect, WordFound,
           WordIncorrect, WordExist, ExtraWordFound, ExtraWordExist, UseHint, ShuffleWords,
           SelectLevel, ShowChapters)

enum class ButtonClip { Default, Back, Forward };
ENUM_NAMES(ButtonClip, Default, Back, Forward)

enum class MusicType { Menu, Gameplay, None };
ENUM_NAMES(MusicType, Menu, Gameplay, None)

// A group of sounds that only this game has, beside the definition.
class ClipObjects : public Component {
 public:
  std::string id;  // in any case
  std::vector<ClipRef> clips;
};

class WGAudioDefinition : public Component {
 public:
  std::vector<ClipRef> generalClips;  // in the order of GeneralClip
  std::vector<ClipRef> buttonClips;   // in the order of ButtonClip
  bool fadeBetweenTracks = true;
  float defaultMusicVolume = 1;
  // By name: a track takes memory only while it plays.
  std::vector<std::string> menuMusic, gameplayMusic;

  ClipRef clip(GeneralClip clip) const;  // none when the game has no such sound
  ClipRef clip(ButtonClip clip) const;
  const std::vector<std::string>& tracks(MusicType type) const;
  const ClipObjects* gameSpecificClips(std::string_view id) const;
};

// Listens to the game's audio: each clip holds one level for a second, so that the sum tells which
// of them sound.

#include "app/App.h"
#include "app/player/CKeystash.h"
#include "common/controls/MyButton.h"
#include "engine/data/Log.h"
#include "engine/sound/Music.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Particles.h"
#include "tests/support/GameTest.h"
#include "ui/audio/Play.h"
#include "ui/audio/Sound.h"
#include "ui/audio/WGAudioController.h"
#include "ui/audio/WGButtonSound.h"
#include "ui/audio/WGSFXController.h"

namespace {

// Builds a WAV file in memory: 44 bytes of header, then one second of 16-bit stereo that holds a
// single value. 36 + length is the size of what follows the first 8 bytes. The lambda copies a
// value as it lies in memory, so each field needs its exact width and the machine must store the
// low byte first.
std::string Level(int level) {
  const auto bytes = [](auto value) {
    return std::string(reinterpret_cast<const char*>(&value), sizeof(value));
  };
  std::string samples;
  for (int i = 0; i < Clip::kRate * 2; ++i) samples += bytes(int16_t(level));
  const auto length = static_cast<uint32_t>(samples.size());
  return "RIFF" + bytes(36 + length) + "WAVEfmt " + bytes(uint32_t{16}) + bytes(uint16_t{1}) +
         bytes(uint16_t{2}) + bytes(uint32_t{Clip::kRate}) + bytes(uint32_t{Clip::kRate * 4}) +
         bytes(uint16_t{4}) + bytes(uint16_t{16}) + "data" + bytes(length) + samples;
}

}  // namespace

// Gives each test a game with its own definition and four clips whose levels double: Complete 100,
// Click 200, One 400, Two 800. A sum of 300 thus means Complete and Click together. The game and
// its definition must be in place before the controller is made, and a frame then lets it start.
class AudioTest : public GameTest {
 protected:
  void SetUp() override {
    HideContent();
    int level = 100;
    for (const char* name : {"Complete", "Click", "One", "Two"}) {
      WriteResource(Concat("sounds/", name, ".wav"), Level(level));
      level *= 2;
    }
    Sounds::Close();  // forgets the real sounds, and no device takes the mixture away
    App::SetGame(WordGames::GameNames::Trellisk);
    Define("");
    audio_ = SceneObject::Make("Audio")->Add<WGAudioController>();
    World::Frame(0.1);
  }
  void TearDown() override { Sounds::Close(); }
  void Define(std::string_view more) const {
    WriteResource("game/Trellisk/Trellisk_AudioDefinition.xml",
                  Concat("<object name='Audio'><WGAudioDefinition generalClips='Complete, One' ",
                         "buttonClips='Click' menuMusic='Menu' gameplayMusic='A, B, C' ", more,
                         "/><ClipObjects id='Letter Select' clips='One, Two'/></object>"));
  }
  // What sounds now; then silence.
  static int Heard() {
    // A clip still loading would be missing from the mixture. 500 stereo frames fill the 1000
    // values, and the last of them is the answer.
    Clip::FinishLoading();
    int16_t out[1000];
    Mixer::Mix(out, 500);
    Mixer::StopAll();
    return out[999];
  }

  WGAudioController* audio_ = nullptr;
};

TEST_F(AudioTest, PlaysWhatTheDefinitionSays) {
  WGSoundController& sound = *audio_->sound;
  sound.PlayGeneralSound(GeneralClip::LevelComplete);
  sound.PlayButtonSound();
  EXPECT_TRUE(sound.IsSoundPlaying());
  EXPECT_EQ(Heard(), 100 + 200);
  sound.PlayButtonSound(ButtonClip::Back);  // the game has none
  EXPECT_EQ(Heard(), 0);

  sound.PlayGeneralSound(GeneralClip::LevelComplete, false);
  sound.PlayGeneralSound(GeneralClip::ChapterComplete, false);  // takes its place
  EXPECT_TRUE(sound.IsSoundPlaying(GeneralClip::ChapterComplete));
  EXPECT_FALSE(sound.IsSoundPlaying(GeneralClip::LevelComplete));

  Mixer::StopAll();
  // Variants count from 0, so 1 is Two. Upper and lower case are the same in the name, and a
  // number past the end takes the last clip.
  sound.PlayGameSpecificSound("letter select", 1);
  EXPECT_EQ(Heard(), 800);
  sound.PlayGameSpecificSound("LETTER SELECT", 7);  // longer words than clips
  EXPECT_EQ(Heard(), 800);
  sound.PlayGameSpecificSound("Moo");
  EXPECT_TRUE(Logged("Sound ID: Moo not found"));
}

TEST_F(AudioTest, ASoundThatNoDefinitionNamesPlaysByItsName) {
  WriteResource("sounds/Oink1.wav", Level(10));
  WriteResource("sounds/Oink2.wav", Level(20));
  audio_->sound->PlayGameSpecificSound("Two");
  // Only Oink1 and Oink2 exist, so 5 falls back to the last one, with level 20.
  audio_->sound->PlayGameSpecificSound("Oink", 5);
  EXPECT_EQ(Heard(), 800 + 20);
}

TEST_F(AudioTest, AClipThatStartsTwiceInAFrameIsHeardOnce) {
  for (int i = 0; i < 3; ++i) PlaySound("Two");
  PlaySound(GeneralClip::LevelComplete);
  EXPECT_EQ(Heard(), 800 + 100);

  // Heard has emptied the mixer, so Two can start again in the same frame; the next one starts a
  // frame later and adds to it.
  PlaySound("Two");
  World::Frame(0.1);
  PlaySound("Two");
  EXPECT_EQ(Heard(), 800 * 2);
}

TEST_F(AudioTest, WithoutAudioNothingIsHeard) {
  audio_->object()->DestroyNow();
  PlaySound("Two");
  PlayMusic(MusicType::Gameplay);
  EXPECT_EQ(CurrentMusic(), MusicType::None);
  EXPECT_EQ(Heard(), 0);
}

TEST_F(AudioTest, ButtonsClick) {
  SceneObject* const object = SceneObject::Make("Button");
  auto* button = object->Add<Button>();
  object->Add<WGButtonSound>();
  World::Frame(0.1);
  // The click must not hang on this list of handlers, which others may empty.
  button->clicked.Clear();  // a window gives it something else to do
  button->OnPointerClick({});
  EXPECT_EQ(Heard(), 200);
}

TEST_F(AudioTest, AButtonThatSaysNothingClicksAllTheSame) {
  struct Case {
    const char* what;
    int heard;
  };
  // The expected level also chooses the case: 400 gives the button a handler that plays One, 0 a
  // MyButton with a sound of its own. The standard click of 200 is left out in both, so the second
  // case gives 400 and not 600.
  for (const auto& [what, heard] : {Case{"silent", 200}, {"has a sound", 400}, {"decides", 0}}) {
    SCOPED_TRACE(what);
    SceneObject* const object = SceneObject::Make(what);
    auto* const button = object->Add<Button>();
    if (heard == 400) button->clicked.Add([] { Sounds::Play("One"); });
    if (heard == 0) object->Add<MyButton>()->useCustomSound = true;
    World::Frame(0.1);
    button->OnPointerClick({});
    World::Frame(0.1);
    EXPECT_EQ(Heard(), heard);
    object->Destroy();
  }
}

TEST_F(AudioTest, SoundIsOffUntilThePlayerWantsItAgain) {
  audio_->sound->SetEnabled(false);
  // Muting and the player's own setting are kept apart, so the end of the mute does not turn the
  // sound on. As GetBool below has true for its default, false shows that the setting was stored.
  audio_->ToggleMute(true);
  audio_->ToggleMute(false);  // an ad is over
  audio_->sound->PlayButtonSound();
  EXPECT_EQ(Heard(), 0);
  EXPECT_FALSE(CKeystash::GetBool("sound_enabled", true));
  audio_->sound->SetEnabled(true);
  audio_->sound->PlayButtonSound();
  EXPECT_EQ(Heard(), 200);
}

TEST_F(AudioTest, MusicChangesTrackAfterTrack) {
  WGMusicController& music = *audio_->music;
  music.Play(MusicType::Menu);
  EXPECT_EQ(Music::playing(), "Menu");

  // There are three tracks, and the numbers wrap round: 5 is C and 4 is B. The later call replaces
  // the one still waiting, and 1.2 seconds outlast the fade.
  music.Play(MusicType::Gameplay, 5);
  music.Play(MusicType::Gameplay, 4);  // before the menu's has faded out
  EXPECT_FALSE(music.IsPlaying());
  Wait(1.2);
  EXPECT_EQ(Music::playing(), "B");
  EXPECT_EQ(music.CurrentType(), MusicType::Gameplay);
  EXPECT_EQ(music.CurrentTrack(), 1);

  music.Play(MusicType::None);
  EXPECT_EQ(Music::playing(), "B");
  // IsPlaying is false as soon as the fade begins, and the same track can be started anew.
  music.FadeOutMusic();
  EXPECT_FALSE(music.IsPlaying());
  music.Play(MusicType::Gameplay, 1);
  Wait(1.2);
  EXPECT_EQ(Music::playing(), "B");
}

TEST_F(AudioTest, MusicThatIsOffIsRemembered) {
  WGMusicController& music = *audio_->music;
  music.Play(MusicType::Menu);
  music.SetEnabled(false, true);
  EXPECT_FALSE(music.IsPlaying());
  // What is asked for while the music is off is kept, so turning it on starts C and not the menu's
  // track.
  music.Play(MusicType::Gameplay, 2);
  EXPECT_FALSE(music.IsPlaying());
  music.SetEnabled(true, true);
  EXPECT_EQ(Music::playing(), "C");
}

TEST_F(AudioTest, GamesWithoutDefinitionAreSilent) {
  App::SetGame(WordGames::GameNames::Chainwick);
  const LogCapture log;
  // The controller from SetUp has found its definition, so a new one must be made for the game
  // that has none.
  audio_->object()->DestroyNow();
  audio_ = SceneObject::Make("Audio")->Add<WGAudioController>();
  audio_->music->Play(MusicType::Menu);
  audio_->sound->PlayButtonSound();
  EXPECT_EQ(Heard(), 0);
  EXPECT_EQ(log.lines(LogLevel::Error).size(), 1u);

  Sound::instance()->PlayButton();
  EXPECT_EQ(Heard(), 0);
  EXPECT_TRUE(Logged("Audio Definition not found!"));
}

TEST_F(AudioTest, EffectsComeAndGo) {
  WriteResource(
      "game/WordGame/Generic/Moldkits/SFX/SmallPop.xml",
      "<object name='SmallPop'><Particles playing='false' loop='false' burst='9'/></object>");
  auto* effects = SceneObject::Make("Effects")->Add<WGSFXController>();
  SceneObject* const star = SceneObject::Make("Star");
  // PlaySFX starts the effect, which leaves the star once its burst is over. With false it is only
  // made ready, so one child remains after 3 seconds.
  Particles* const pop = effects->PlaySFX(SFXType::SmallPop, star);
  ASSERT_TRUE(pop);
  World::Frame(0.1);
  EXPECT_EQ(pop->count(), 9u);
  effects->PlaySFX("SmallPop", star, false);
  Wait(3);
  EXPECT_EQ(star->children().size(), 1u);  // that one waits

  EXPECT_FALSE(effects->PlaySFX(SFXType::LargeExplosion, star));
  EXPECT_TRUE(Logged("no particle system found on loaded SFX asset LargeExplosion"));
}

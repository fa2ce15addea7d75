// Listens to what the mixer gives the device, without one.

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/sound/Music.h"
#include "engine/sound/SoundSource.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

namespace {

constexpr int kSecond = Clip::kRate;

// Puts the low byte first, as WAV files want it, and drops whatever lies above 16 bits.
void Append16(std::string& out, int value) {
  out += static_cast<char>(value);
  out += static_cast<char>(value >> 8);
}

// A sound that rises from 0 to `top` in one second, so that each value tells its time.
std::string Ramp(int top, int rate = kSecond, int channels = 2) {
  std::string data;
  // Frame i holds top * i / rate on each channel, multiplied in 64 bits so that the product cannot
  // overflow: with a top of 20000, the frame at half a second holds 10000.
  for (int i = 0; i < rate; ++i) {
    for (int side = 0; side < channels; ++side)
      Append16(data, static_cast<int>(int64_t{top} * i / rate));
  }
  const auto size32 = [](size_t size) {
    std::string out;
    Append16(out, static_cast<int>(size));
    Append16(out, static_cast<int>(size >> 16));
    return out;
  };
  // The first size counts what follows it: 4 bytes of WAVE, 24 of the format chunk, 8 of the data
  // chunk's head and then the samples, so 36 + data.
  std::string wav = "RIFF" + size32(36 + data.size()) + "WAVEfmt " + size32(16);
  Append16(wav, 1);  // plain samples
  Append16(wav, channels);
  wav += size32(rate) + size32(rate * channels * 2);
  Append16(wav, channels * 2);
  Append16(wav, 16);
  return wav + "data" + size32(data.size()) + data;
}

class SoundTest : public testing::Test {
 protected:
  SoundTest() {
    World::Reset();
    Resources::ClearRoots();
    // The process id keeps test processes that run side by side out of each other's files.
    folder_ = Concat(testing::TempDir(), "sound-test-", getpid());
    Files::MakeFolder(folder_ + "/sounds");
    Files::Write(folder_ + "/sounds/Rise.wav", Ramp(20000));
    Files::Write(folder_ + "/sounds/Song.wav", Ramp(10000));
    Files::Write(folder_ + "/sounds/Broken.wav", "RIFF but no sound");
    Resources::AddRoot(folder_);
  }
  ~SoundTest() override {
    Sounds::Close();
    World::Reset();
    Resources::ClearRoots();
    std::filesystem::remove_all(folder_);
  }

  struct Heard {
    int left, right;
  };
  // The last frame of the next `frames`.
  static Heard After(int frames) {
    // Each frame is a left and a right sample. Mixing moves the sounds on, so calls add up: a
    // quarter of a second twice ends at half a second. `frames` must be above zero, or there is no
    // last frame to read.
    std::vector<int16_t> out(static_cast<size_t>(frames) * 2);
    Mixer::Mix(out.data(), frames);
    return {out[out.size() - 2], out.back()};
  }

  std::string folder_;
};

}  // namespace

TEST_F(SoundTest, PlaysAsTold) {
  struct Case {
    const char* what;
    Playing how;
    float group;
    int heard;  // after half a second
  };
  // Half a second into Rise is 10000. At pitch 0.5 only a quarter of a second has been played,
  // hence 5000; at pitch 4 the one second is over; at 2.5 the loop stands at 1.25 s, a quarter
  // into its second round.
  const Case cases[] = {
      {"plain", {}, 1, 10000},
      {"half as loud", {.volume = 0.5f}, 1, 5000},
      {"all sounds turned down", {}, 0.1f, 1000},
      {"an octave lower", {.pitch = 0.5f}, 1, 5000},
      {"over before", {.pitch = 4}, 1, 0},
      {"again and again", {.pitch = 2.5f, .loop = true}, 1, 5000},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    // Set anew for each case, or the 0.1 of one would still quieten the next.
    Sounds::SetVolume(c.group);
    const Voice voice = Sounds::Play("Rise", c.how);
    Clip::FinishLoading();
    const Heard heard = After(kSecond / 2);
    EXPECT_NEAR(heard.left, c.heard, 5);
    EXPECT_NEAR(heard.right, c.heard, 5);
    EXPECT_EQ(voice.playing(), c.heard > 0);
    Mixer::StopAll();
  }
}

TEST_F(SoundTest, MusicAtHalfTheRateGetsTheSamplesInBetween) {
  // Rises by one a frame at half the mixer's rate, so after conversion frame f should hold f / 2,
  // on both sides although the file has one channel.
  Files::Write(folder_ + "/sounds/Half.wav", Ramp(kSecond / 2, kSecond / 2, 1));
  const ClipRef clip = Sounds::Get("Half");
  Clip::FinishLoading();
  ASSERT_EQ(clip->frames(), size_t{kSecond});
  for (int frame = 0; frame < kSecond; ++frame)
    for (const int side : {0, 1}) ASSERT_NEAR(clip->Sample(frame, side), frame / 2.0, 1);
}

TEST_F(SoundTest, TakesOfASoundTakeTurns) {
  Files::Write(folder_ + "/sounds/Rise-2.wav", Ramp(10000));
  Files::Write(folder_ + "/sounds/Rise-3.wav", Ramp(5000));
  for (const int top : {20000, 10000, 5000, 20000}) {
    Sounds::Play("Rise");
    Clip::FinishLoading();
    EXPECT_NEAR(After(kSecond / 2).left, top / 2, 5);
    Mixer::StopAll();
  }
  EXPECT_EQ(Sounds::TakeHeard(), (std::vector<std::string>(4, "Rise")));
}

TEST_F(SoundTest, SoundsOverlapUpToALimitWhereTheOldestGivesWay) {
  Sounds::Get("Rise");
  Clip::FinishLoading();
  const Voice loop = Sounds::Play("Rise", {.volume = 0, .loop = true});
  const Voice oldest = Sounds::Play("Rise", {.volume = 0.1f});
  After(kSecond / 4);
  const Voice second = Sounds::Play("Rise", {.volume = 0.1f});
  // The older sound is at half a second, 10000 * 0.1, the younger at a quarter, 5000 * 0.1.
  EXPECT_NEAR(After(kSecond / 4).left, 1000 + 500, 5);

  // Three already play, so this asks for one more than the limit. The loop is older still, yet it
  // is the oldest sound without a loop that has to stop.
  for (int i = 0; i < Mixer::kMostSounds - 2; ++i) Sounds::Play("Rise", {.volume = 0});
  EXPECT_TRUE(loop.playing());
  EXPECT_FALSE(oldest.playing());
  EXPECT_TRUE(second.playing());
}

TEST_F(SoundTest, StaysSilentWithOneLineWhenThereIsNothingToHear) {
  LogCapture log;
  for (const char* name : {"Broken", "Missing", "../Rise", ""}) {
    SCOPED_TRACE(name);
    const size_t before = log.lines().size();
    for (int i = 0; i < 2; ++i) {
      const Voice voice = Sounds::Play(name);
      Clip::FinishLoading();
      EXPECT_EQ(After(1000).left, 0);
      EXPECT_FALSE(voice.playing());
    }
    EXPECT_EQ(log.lines().size(), before + 1);
  }
}

TEST_F(SoundTest, MusicFadesFromOneTrackToTheNext) {
  Music::Play("Rise", 0);
  Clip::FinishLoading();
  EXPECT_NEAR(After(kSecond / 2).left, 10000, 5);
  Music::Play("Song", 0.2f);
  Clip::FinishLoading();
  After(kSecond / 20);
  // A tenth of a second into a fade of 0.2 s: Rise has reached 12000 and Song 1000, each at half
  // its loudness.
  const int both = After(kSecond / 20).left;
  EXPECT_NEAR(both, 12000 / 2 + 1000 / 2, 300);  // halfway
  After(kSecond / 10);
  EXPECT_NEAR(After(kSecond / 10).left, 3000, 5);
  EXPECT_EQ(Music::playing(), "Song");
}

TEST_F(SoundTest, MusicGoesOnWhereItWas) {
  Music::Play("Rise", 0);
  Clip::FinishLoading();
  After(kSecond / 2);
  Music::Play("Rise", 0);  // the same: it just goes on
  EXPECT_NEAR(After(10).left, 10000, 30);

  Mixer::SetPaused(true);  // the application is in the background
  // While paused, a whole second of mixing gives silence and does not move the track on.
  EXPECT_EQ(After(kSecond).left, 0);
  Mixer::SetPaused(false);
  EXPECT_NEAR(After(10).left, 10000, 30);

  Music::Play("Song", 0);
  Clip::FinishLoading();
  After(kSecond / 2);
  Music::Play("Rise", 0);  // as it was left
  Clip::FinishLoading();
  After(10);
  EXPECT_NEAR(After(10).left, 10000, 60);
  // The last argument makes Song start over; without it, Song would go on at about 5000, where it
  // was left.
  Music::Play("Song", 0, true);
  Clip::FinishLoading();
  After(10);
  EXPECT_NEAR(After(10).left, 0, 30);
}

TEST_F(SoundTest, SourcesPlayWhatTheirTemplateSays) {
  std::vector<TemplateFault> faults;
  SceneObject* original = Templates::Read(
      R"(<object name="Bell"><SoundSource clip="Rise" volume="0.5" playAtOnce="true" loop="true"/>
         </object>)",
      "bell", &faults);
  EXPECT_TRUE(faults.empty());
  SceneObject* bell = SceneObject::Copy(original);
  Clip::FinishLoading();
  // 10000 at half volume. Were the original heard as well as its copy, the two would add up to
  // 10000.
  EXPECT_NEAR(After(kSecond / 2).left, 5000, 5);
  bell->SetActive(false);
  After(1000);
  EXPECT_EQ(After(10).left, 0);
  original->Destroy();

  SceneObject* wrong =
      Templates::Read(R"(<object name="A"><SoundSource clip="None"/></object>)", "wrong", &faults);
  EXPECT_EQ(faults.size(), 1u);
  wrong->Destroy();
}

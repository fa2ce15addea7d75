/*
 * Sets up the sound and music controllers of the running game, finds the definition that lists its
 * clips, and gives clicks their usual sound. Clicks on buttons arrive through ButtonClicks::any.
 * The shared widgets know nothing of audio: the steps at the end tie their signals to the
 * functions of Play.h.
 */
#include "ui/audio/WGAudioController.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "common/controls/MyButton.h"
#include "common/controls/WidgetSounds.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ButtonClicks.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/audio/Play.h"
#include "ui/audio/WGButtonSound.h"

DESCRIBE(WGAudioController, Component) {}
static const GameManager<WGAudioController> audioManager(kAllGames, "Audio", 10,
                                                         InMinigames::kStays);

// Without a controller neither fact is set, which is not the same as reporting both as off.
static const Step switches(kAllGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  if (const WGAudioController* const audio = WGAudioController::Instance())
    facts.Set("Music On", audio->IsMusicEnabled()).Set("Sound On", audio->IsSoundEnabled());
});

void WGAudioController::InitKestrelSingleton() {
  // Both pointers are set before clicks are listened to, because AnswerClick and the getters in
  // the header use them unchecked.
  sound = GetOrAdd<WGSoundController>();
  music = GetOrAdd<WGMusicController>();
  ButtonClicks::any.Add(this, &WGAudioController::AnswerClick);
}

// A click that nothing has answered with a sound by the next frame gets the usual one. A button
// with a WGButtonSound or a MyButton decides itself.
void WGAudioController::AnswerClick(Button* button) {
  // A MyButton has its own signal, ClickSounds, which a step below answers; a sound from here
  // would be a second one.
  if (button->Get<MyButton>()) return;
  if (const auto* const own = button->Get<WGButtonSound>()) {
    // A WGButtonSound that is switched off keeps its button silent, since the return follows
    // either way.
    if (own->enabled()) sound->PlayButtonSound();
    return;
  }
  // The number is taken now and compared later: if it is 7 at the click and 8 afterwards,
  // something has sounded and the usual click is left out. Any sound counts, even one that has
  // nothing to do with the button.
  After(0, "click", [this, before = Sounds::started()] {
    if (Sounds::started() == before) sound->PlayButtonSound();
  });
}

const WGAudioDefinition& WGAudioController::GetDefinition() {
  // Static, so the returned reference stays valid. It is never stored in `definition`, so later
  // calls search again, while missed_ keeps the error to one line in the log.
  static const WGAudioDefinition kSilence;
  if (definition) return *definition;
  const std::string_view game = NameOf(App::Game());
  const std::string own = Concat("game/", game, "/", game, "_AudioDefinition");
  const std::string path = Resources::HasTemplate(own) ? own : "ui/audio/AudioDefinition";
  if (Resources::HasTemplate(path))
    definition = Resources::Template(path)->Get<WGAudioDefinition>();
  else if (!std::exchange(missed_, true))
    Log::Error("Audio Definition not found! Please ensure you have included ", game,
               "_AudioDefinition in 'Assets/WordGame/Games/", game);
  return definition ? *definition : kSilence;
}

void WGAudioController::ToggleMute(bool mute) {
  music->ToggleMute(mute);
  sound->ToggleMute(mute);
}

// ---- sounds of the shared widgets ----

static const Step reel(kAllGames, WidgetSounds::Get().reelStops, 0, [] { PlaySound("ReelStop"); });
static const Step sparkle(kAllGames, WidgetSounds::Get().coinSparkles, 0,
                          [] { PlaySound(GeneralClip::CoinCollect); });
static const Step flight(kAllGames, WidgetSounds::Get().coinsFly, 0,
                         [] { PlaySound("CoinFlight"); });
static const Step click(kAllGames, MyButton::ClickSounds(), 0,
                        [] { PlaySound(ButtonClip::Default); });
// The sender decides with `heard` which landings make a sound.
static const Step landing(kAllGames, WidgetSounds::Get().coinLands, 0, [](bool heard) {
  if (heard) PlaySound(GeneralClip::CoinDeposit);
});

/*
 * Pops up a randomly chosen word of praise, which grows in, stands for a moment, then swells and
 * fades. ShowRandom sets showing_ and the last step of its sequence clears it, so calls in
 * between, for about 1.25 seconds, do nothing.
 */
#include "words/board/WGCompliment.h"

#include "common/Localization.h"
#include "engine/data/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "words/streak/WordStreak.h"

#include <array>

DESCRIBE(WGCompliment, Component) {
  REQUIRED(displayText);
  FIELDS(IsEnabled);
}

struct Compliment {
  std::string_view key, english;
};
static constexpr auto kCompliments = std::to_array<Compliment>({
    {"amazing_upper_ex", "AMAZING!"},
    {"fantastic_upper_ex", "FANTASTIC!"},
    {"sweet_upper_ex", "SWEET!"},
    {"whoa_upper_ex", "WHOA!"},
    {"incredible_upper_ex", "INCREDIBLE!"},
    {"spectacular_upper_ex", "SPECTACULAR!"},
    {"wow_upper_ex", "WOW!"},
    {"super_upper_ex", "SUPER!"},
    {"great_upper_ex", "GREAT!"},
    {"awesome_upper_ex", "AWESOME!"},
});

// The praise for the streak stands right below: it should not say the same.
static std::string Choose() {
  const auto text = [](size_t choice) {
    // The remainder lets the caller ask for the one after the last: choice 10 of ten is the first
    // again.
    const Compliment& chosen = kCompliments[choice % kCompliments.size()];
    return Localization::Localize(chosen.key, chosen.english);
  };
  const auto choice = static_cast<size_t>(Random().Below(kCompliments.size()));
  const std::string first = text(choice);
  // Only the beginning is compared, because the words here end in an exclamation mark. Were the
  // streak's praise "SUPER", then "SUPER!" would give way to "GREAT!".
  return first.starts_with(WordStreak::Praise(WordStreak::CurrentStreak())) ? text(choice + 1)
                                                                            : first;
}

void WGCompliment::ShowRandom() {
  if (!IsAvailable2Show()) return;
  showing_ = true;
  displayText->SetText(Choose());

  SceneObject* const word = displayText->object();
  word->SetActive(true);
  // The last run left the word enlarged and faded out, so scale and alpha are both set anew.
  word->SetScale(0);
  displayText->SetAlpha(1);
  Sequence(this)
      .Append(Tween::Scale(word, 1, 0.25f).SetEase(Ease::kOutBack))
      .Wait(0.7f)
      .Append(Tween::Scale(word, 1.15f, 0.3f))
      .Join(Tween::Alpha(word, 0, 0.3f))
      .Call(this, [this, word] {
        word->SetActive(false);
        showing_ = false;
      });
}

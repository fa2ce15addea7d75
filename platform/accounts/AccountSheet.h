#pragma once
// What a desktop lays over the game when the player signs in with an account elsewhere, or shares
// something there. The account is invented, and the same for all games of one device. A script can
// answer in advance with `signin`.

#include "engine/scene/Component.h"

#include <string>
#include <string_view>

class AccountSheet : public Component {
 public:
  enum class Outcome { kAccepted, kCancelled, kFailed };
  static constexpr std::string_view kFirstName = "Robin", kLastName = "Fairweather";

  // `answer` hears once, in a later frame. Offline it fails.
  static void Show(std::string_view service, std::string_view question,
                   Callback<void(Outcome)> answer);
  static std::string AccountId(std::string_view service);  // of this device

  Ref<Label> heading, account, question;

  void Accept() { Close(Outcome::kAccepted); }
  void Cancel() { Close(Outcome::kCancelled); }

 private:
  void Close(Outcome outcome);

  Callback<void(Outcome)> answer_;
};

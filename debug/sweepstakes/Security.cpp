/*
 * Holds no state of its own: random numbers and the clock feed the ids and seeds, and SHA-512 or
 * MD5 turns text into the digits that are sent.
 */
#include "debug/sweepstakes/Security.h"

#include "debug/sweepstakes/SweepstakesUtil.h"
#include "engine/data/Clock.h"
#include "engine/data/Random.h"

namespace Dovrelin {

std::string Security::Sign(const std::vector<std::string>& params, const Json& payload) {
  std::string reversed;
  // Each parameter is reversed on its own while their order stays, so {"ab", "cd"} gives "badc".
  // The same values in another order give another signature.
  for (const std::string& param : params) reversed += StringUtil::ReverseString(param);
  const std::string digest = HashUtil::SHA512(payload.IsObject() ? payload.Write() : "empty");
  return HashUtil::SHA512(reversed + digest + reversed);
}

std::string Security::RequestId() {
  const std::string noise =
      Concat(Random().FloatFromTo(-1e7f, 1e7f), Clock::today().ticks(), Clock::localNow());
  return HashUtil::MD5(noise).substr(0, size_t(Random().FromTo(13, 14)));
}

int Security::UnixTimestamp() {
  return static_cast<int>(Clock::utcNow().unixSeconds());
}

int Security::Seed() {
  return Random().FromTo(1, 99'999'998);
}

std::string Security::OpenUdidGenerator(std::string_view id) {
  return HashUtil::SHA512(id);
}

}  // namespace Dovrelin

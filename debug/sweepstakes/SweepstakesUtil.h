#pragma once
// Digests and small text helpers of the sweepstakes client. A std::string is both text (UTF-8) and
// bytes, so each helper exists once.

#include "engine/data/Cipher.h"
#include "engine/data/Text.h"

namespace Dovrelin {

// Lower-case hexadecimal digits. Those of files throw std::invalid_argument for a missing one.
struct HashUtil {
  static std::string MD5(std::string_view data) { return Md5(data); }
  static std::string SHA1(std::string_view data) { return Sha1(data); }
  static std::string SHA256(std::string_view data) { return Sha256(data); }
  static std::string SHA512(std::string_view data) { return Sha512(data); }
  // Nothing calls these yet.
  static std::string MD5File(const std::string& path) { return MD5(Read(path)); }
  static std::string SHA1File(const std::string& path) { return SHA1(Read(path)); }
  static std::string SHA256File(const std::string& path) { return SHA256(Read(path)); }
  static std::string SHA512File(const std::string& path) { return SHA512(Read(path)); }
  static std::string ToByte(std::string_view text) { return std::string(text); }

  static std::string ToHex(std::string_view bytes) { return ::ToHex(bytes); }

 private:
  static std::string Read(const std::string& path);
};

struct StringUtil {
  static std::string ReverseString(std::string_view text);
  // Nothing calls this yet.
  static std::string StringToByteArray(std::string_view text) { return std::string(text); }
  // Nothing calls this yet.
  static std::string ByteArrayToString(std::string_view bytes) { return RepairUtf8(bytes); }

  // By their two ends only.
  static bool IsJson(std::string_view text);   // Nothing calls this yet.
  static bool IsPlist(std::string_view text);  // Nothing calls this yet.
  static bool IsDigitsOnly(std::string_view text);

  // Nothing calls these yet.
  static std::string UpperFirst(std::string_view text);
  static std::string LowerFirst(std::string_view text);
  static std::string ToCamelCase(std::string_view text, bool capitalized = false);

  static std::string SplitCamelCase(std::string_view text, std::string_view separator);
  // Nothing calls this yet.
  static std::string ToDashed(std::string_view text) { return SplitCamelCase(text, "-"); }
  // Nothing calls this yet.
  static std::string ToUnderscore(std::string_view text) { return SplitCamelCase(text, "_"); }
};

}  // namespace Dovrelin

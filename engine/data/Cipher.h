#pragma once
// Protects texts with a password, for stored values that should be neither read nor edited by
// hand, and takes digests. A protected text is printable and names its own form, so that a later
// version can still read it.

#include <optional>
#include <string>
#include <string_view>

// `context` says what the text is for (the key it is stored under, say): it is not kept in the
// result, but only the same context opens it again, so a value cannot be moved to another place.
// The first use of a password in a run costs some milliseconds, later ones next to nothing.
// Both may be called from any thread.
std::string Encrypt(std::string_view text, std::string_view password,
                    std::string_view context = {});
// None when the password or context is another one, or when anything was changed.
std::optional<std::string> Decrypt(std::string_view protectedText, std::string_view password,
                                   std::string_view context = {});
// For who knows the password early: another thread makes it ready for use.
void PrepareCipher(const std::string& password);

// Digests, as lower-case hexadecimal digits. MD5 is for cache names and old marks only.
std::string Sha256(std::string_view data);
std::string Sha512(std::string_view data);
std::string Sha1(std::string_view data);
std::string Md5(std::string_view data);
std::string HmacSha256(std::string_view data, std::string_view key);

// The public key that a certificate is for, both as DER. None when it cannot be read.
std::optional<std::string> PublicKeyOf(std::string_view certificate);

#pragma once
// Hands texts, pictures and addresses to the device's other apps. Callers set the pause intent
// first (see TrackingComponent). Without the plugin only addresses open.

#include <string_view>

class SharePlugin {
 public:
  static void Share(std::string_view text, std::string_view url, std::string_view subject,
                    std::string_view emailBody, std::string_view imgPath);
  static void SendEmail(std::string_view subject, std::string_view emailBody, std::string_view url,
                        std::string_view imgPath);
  static void SendSMS(std::string_view text, std::string_view url);
  static void CopyToClipBoard(std::string_view text, std::string_view label);
  static void ShareTwitter(std::string_view message, std::string_view url);
  static void SendWhatsApp(std::string_view text);

  static void OpenURL(std::string_view url);
  // Ask this of every address that comes from outside: other kinds can start anything on a device.
  static bool IsWebOrStore(std::string_view url);
};

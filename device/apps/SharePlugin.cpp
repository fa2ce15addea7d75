/*
 * Passes content to the native share plugin and opens addresses through Outside. Sharing, mail,
 * SMS and the clipboard go through CallShare, which does nothing without the plugin. ShareTwitter
 * and SendWhatsApp put their escaped text into an address and open that instead.
 */
#include "device/apps/SharePlugin.h"

#include "engine/data/Log.h"
#include "platform/NativePlugin.h"
#include "platform/outside/Outside.h"

static void CallShare(std::string_view method, const NativePlugin::Arguments& arguments) {
  if (const NativePlugin* const plugin = NativePlugin::instance("SharePlugin"))
    plugin->Call(method, arguments);
}

// Some apps would show a "+" that stands for a blank.
static std::string Escaped(std::string_view text) {
  return Replace(EscapeUrl(text), "+", "%20");
}

void SharePlugin::Share(std::string_view text, std::string_view url, std::string_view subject,
                        std::string_view emailBody, std::string_view imgPath) {
  CallShare("shareContent", {text, url, subject, emailBody, imgPath});
}

void SharePlugin::SendEmail(std::string_view subject, std::string_view emailBody,
                            std::string_view url, std::string_view imgPath) {
  CallShare("sendEmail", {subject, emailBody, url, imgPath});
}

void SharePlugin::SendSMS(std::string_view text, std::string_view url) {
  CallShare("sendSMS", {text, url});
}

void SharePlugin::CopyToClipBoard(std::string_view text, std::string_view label) {
  // The native method takes the label first, the reverse of the order here.
  CallShare("copyToClipboard", {label, text});
}

void SharePlugin::ShareTwitter(std::string_view message, std::string_view url) {
  // This only warns: a longer message is still passed on whole. The address is not counted.
  if (LetterCount(message) > 280)
    Log::Warning("The length of your passed Tweet text should not exceed 280 ");
  OpenURL(Format("https://social.example/intent/tweet?text={0}&url={1}", Escaped(message),
                 Escaped(url)));
}

void SharePlugin::SendWhatsApp(std::string_view text) {
  OpenURL("whatsapp://send?text=" + Escaped(text));
}

void SharePlugin::OpenURL(std::string_view url) {
  Outside::OpenUrl(url);
}

bool SharePlugin::IsWebOrStore(std::string_view url) {
  const std::string lower = ToLower(url);
  for (const std::string_view scheme : {"https://", "http://", "market://"})
    if (lower.starts_with(scheme)) return true;
  return false;
}

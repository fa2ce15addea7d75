#include "social/clubscreens/myclub/LeaguesUIChatView.h"

#include "app/player/Prefs.h"
#include "common/MetricSystem.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ForeignText.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/myclub/ClubNews.h"
#include "social/clubscreens/myclub/LeaguesUI_MyClubTabsNotifs.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

using This = LeaguesUIChatView;

static const auto described = Describe<This, Component>("LeaguesUIChatView")
                                  .Required("chatTextBlock", &This::chatTextBlock)
                                  .Required("scroll", &This::scroll)
                                  .Required("textInput", &This::textInput)
                                  .Required("chatsButton", &This::chatsButton)
                                  .Required("logsButton", &This::logsButton)
                                  .Required("sendButton", &This::sendButton)
                                  .Required("retryButton", &This::retryButton)
                                  .Field("color_tag", &This::color_tag)
                                  .Field("color_text", &This::color_text)
                                  .Field("color_log", &This::color_log)
                                  .Field("color_unsent", &This::color_unsent)
                                  .Function("OnMyGuildChatUpdate", &This::OnMyGuildChatUpdate)
                                  .Function("OnMyGuildLogsUpdate", &This::SetTextBlock);

void This::OnCreated() {
  hex_color_tag = MetricSystem::ColorToHex(color_tag);
  hex_color_text = MetricSystem::ColorToHex(color_text);
  hex_color_log = MetricSystem::ColorToHex(color_log);
  hex_color_unsent = MetricSystem::ColorToHex(color_unsent);
  Observe(this, {LeaguesNotifyType::OnMyGuildChatUpdate, LeaguesNotifyType::OnMyGuildLogsUpdate});
  chatsButton->clicked.Add(this, &This::ToggleChatsLogs);
  logsButton->clicked.Add(this, &This::ToggleChatsLogs);
  textInput->changed.Add(this, &This::OnChatTextEntered);
  textInput->submitted.Add(this, [this](const std::string&) {
    if (sendButton->interactable()) SendChatMessage();
  });
  sendButton->clicked.Add(this, &This::SendChatMessage);
  retryButton->clicked.Add(this, &This::OnRetryMessage);
  OfferRetry(false);
  OnChatTextEntered(textInput->text());
}

void This::OnEnabled() {
  Clubs()->GetGuildChat();
  SetTextBlock();
  ScrollToEnd();
}

void This::OnMyGuildChatUpdate() {
  blockSendMessages = false;
  SetTextBlock();
  OfferRetry(std::ranges::any_of(unsentMessages, &Unsent::failed));
  OnChatTextEntered(textInput->text());
}

void This::ToggleChatsLogs() {
  showingChat = !showingChat;
  SetShown(chatsButton, showingChat);
  SetShown(logsButton, !showingChat);
  SetTextBlock();
  ScrollToEnd();
}

// ---- sending ----

void This::OnChatTextEntered(const std::string& text) {
  sendButton->SetInteractable(!text.empty() && !(blockSendMessages && !unsentMessages.empty()));
}

// Without what looks like tags, and without the bar that marks the club's own lines.
static std::string Sendable(std::string text) {
  const size_t first = text.find('<'), last = text.rfind('>');
  if (first != text.npos && last != text.npos && first < last) text.erase(first, last - first + 1);
  return Trim(Replace(text, "|", ""));
}

void This::SendChatMessage() {
  const std::string message = Sendable(textInput->text());
  textInput->SetText("");
  OnChatTextEntered("");
  if (message.empty()) return;
  unsentMessages.push_back({message});
  Post(message);
  PlaySound("ClubMessage");
  SetTextBlock();
  ScrollToEnd();
}

void This::Post(const std::string& message) {
  Clubs()->SendChatMessage(message, {this, &This::OnMessageResponse});
}

void This::OnRetryMessage() {
  OfferRetry(false);
  std::vector<std::string> again;
  for (Unsent& unsent : unsentMessages)
    if (std::exchange(unsent.failed, false)) again.push_back(unsent.text);
  for (const std::string& message : again) Post(message);
}

void This::OnMessageResponse(bool success, const std::string& message) {
  const auto answered = std::ranges::find_if(unsentMessages, [&](const Unsent& unsent) {
    return !unsent.failed && unsent.text == message;
  });
  if (answered == unsentMessages.end()) return;
  if (success) {
    unsentMessages.erase(answered);
  } else {
    answered->failed = true;
  }
  blockSendMessages = !unsentMessages.empty() && unsentMessages.back().failed;
  if (blockSendMessages) OfferRetry(true);
  OnChatTextEntered(textInput->text());
  SetTextBlock();
}

void This::OfferRetry(bool offer) {
  retryButton->SetInteractable(offer);
  SetShown(retryButton, offer);
}

// ---- the wall ----

void This::ScrollToEnd() const {
  scroll->SetPosition({0, 0});
}

// Behind another tab nothing has been seen. A reader who has scrolled back is left there.
void This::SetTextBlock() {
  constexpr float kNearTheEnd = 80;
  if (!running()) return;
  if (std::exchange(club_, Clubs()->MyGuildServerId()) != Clubs()->MyGuildServerId())
    unsentMessages.clear();
  const bool following = scroll->maxOffset().y - scroll->offset().y < kNearTheEnd;
  chatTextBlock->SetText(Trim(showingChat ? FormatChatMessages() : FormatLogMessages()) + "\n");
  if (following) ScrollToEnd();
  if (const GuildPtr club = Clubs()->MyGuild(); club && !club->chat.empty())
    Prefs::SetString(LeaguesUI_MyClubTabsNotifs::LeaguesChatLastMessagePref, club->chat.back());
}

// What stands before and behind the first such mark; without one, all of it is behind.
static std::pair<std::string, std::string> SplitAt(const std::string& entry, char mark) {
  const size_t at = entry.find(mark);
  return {at == entry.npos ? "" : entry.substr(0, at), Trim(entry.substr(at + 1))};
}

std::string This::FormatChatMessages() const {
  const GuildPtr club = Clubs()->MyGuild();
  if (!club) return {};
  std::string wall;
  for (const std::string& entry : club->chat) {
    // A bar behind a sender's name is part of the message.
    const bool fromAMember = entry.find(':') < entry.find('|');
    const auto [sender, text] = SplitAt(entry, fromAMember ? ':' : '|');
    wall += fromAMember
                ? Format("<color=#{0}>{1}:</color><color=#{2}>{3}</color>\n\n", hex_color_tag,
                         ForeignText(sender), hex_color_text, " " + ForeignText(text))
                : Format("<color=#{0}><i><b>{1}</b></i></color>\n\n", hex_color_log,
                         ForeignText(ClubNewsInPlayersLanguage(text)));
  }
  for (const Unsent& unsent : unsentMessages)
    wall +=
        Format("<color=#{0}>{1}: </color><color=#{2}>{3}</color>\n\n", hex_color_tag,
               ForeignText(Clubs()->MyProfile()->Name), hex_color_unsent, ForeignText(unsent.text));
  return wall;
}

std::string This::FormatLogMessages() const {
  const GuildPtr club = Clubs()->MyGuild();
  if (!club) return {};
  std::string wall;
  for (const std::string& entry : club->log) {
    const auto [left, right] = SplitAt(entry, '|');
    wall += Format("<color=#{0}>{1}</color><color=#{2}>{3}</color>\n", hex_color_tag,
                   ForeignText(Trim(left)), hex_color_text,
                   " " + ForeignText(ClubNewsInPlayersLanguage(right)));
  }
  return wall;
}

}  // namespace KVQ::Social::Leagues

/*
 * Shows the club's chat or its log as one block of text and sends the player's messages. A sent
 * message waits in unsentMessages and is drawn behind the chat until OnMessageResponse removes it
 * or marks it as failed. A failed last message blocks the send button and offers a retry, until a
 * retry succeeds or a chat update lifts the block. Changes to the wall go through SetTextBlock,
 * which builds the text anew from the club and the waiting messages.
 */
#include "social/clubscreens/myclub/LeaguesUIChatView.h"

#include "app/player/Deeds.h"
#include "app/player/Prefs.h"
#include "common/ForeignText.h"
#include "common/MetricSystem.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/myclub/ClubNews.h"
#include "social/clubscreens/myclub/LeaguesUI_MyClubTabsNotifs.h"
#include "ui/audio/Play.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUIChatView, Component) {
  REQUIRED(chatTextBlock, scroll, textInput, chatsButton, logsButton, sendButton, retryButton);
  FIELDS(color_tag, color_text, color_log, color_unsent);
  FUNCTIONS(OnMyGuildChatUpdate);
  Function("OnMyGuildLogsUpdate", &LeaguesUIChatView::SetTextBlock);
}

void LeaguesUIChatView::OnCreated() {
  // Converted once, here; the wall is built from these strings and not from the colour fields.
  hex_color_tag = MetricSystem::ColorToHex(color_tag);
  hex_color_text = MetricSystem::ColorToHex(color_text);
  hex_color_log = MetricSystem::ColorToHex(color_log);
  hex_color_unsent = MetricSystem::ColorToHex(color_unsent);
  Observe(this, {LeaguesNotifyType::OnMyGuildChatUpdate, LeaguesNotifyType::OnMyGuildLogsUpdate});
  chatsButton->clicked.Add(this, &LeaguesUIChatView::ToggleChatsLogs);
  logsButton->clicked.Add(this, &LeaguesUIChatView::ToggleChatsLogs);
  textInput->changed.Add(this, &LeaguesUIChatView::OnChatTextEntered);
  textInput->submitted.Add(this, [this](const std::string&) {
    // Submitting from the text field does not pass through the button, so the button's state is
    // checked here too.
    if (sendButton->interactable()) SendChatMessage();
  });
  sendButton->clicked.Add(this, &LeaguesUIChatView::SendChatMessage);
  retryButton->clicked.Add(this, &LeaguesUIChatView::OnRetryMessage);
  OfferRetry(false);
  OnChatTextEntered(textInput->text());
}

void LeaguesUIChatView::OnEnabled() {
  Clubs()->GetGuildChat();
  SetTextBlock();
  ScrollToEnd();
}

void LeaguesUIChatView::OnMyGuildChatUpdate() {
  // Fresh chat lifts the block, but the retry stays on offer as long as a failed message is left.
  blockSendMessages = false;
  SetTextBlock();
  OfferRetry(std::ranges::any_of(unsentMessages, &Unsent::failed));
  OnChatTextEntered(textInput->text());
}

void LeaguesUIChatView::ToggleChatsLogs() {
  showingChat = !showingChat;
  SetShown(chatsButton, showingChat);
  SetShown(logsButton, !showingChat);
  SetTextBlock();
  ScrollToEnd();
}

// ---- sending ----

void LeaguesUIChatView::OnChatTextEntered(const std::string& text) {
  // The block counts only while something is unsent. When the club changes, SetTextBlock clears
  // the messages but not the flag, and this check frees the button.
  sendButton->SetInteractable(!text.empty() && !(blockSendMessages && !unsentMessages.empty()));
}

// Without tags, and without the bar that marks the club's own lines.
static std::string Sendable(std::string text) {
  constexpr std::string_view kTags[] = {"b", "i", "u", "s", "size", "color"};
  for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at)) {
    // Without a closing bracket the end is the last character, so "a < b" fails the test below and
    // keeps its "<". In "<color=#ff0000>" the name is cut at the equals sign and gives "color".
    // After an erase the search goes on at the same place, where the next tag may now begin.
    const size_t end = std::min(text.find('>', at), text.size() - 1);
    std::string_view name = std::string_view(text).substr(at + 1, end - at - 1);
    if (name.starts_with('/')) name.remove_prefix(1);
    const bool isTag =
        text[end] == '>' && std::ranges::count(kTags, name.substr(0, name.find('=')));
    isTag ? void(text.erase(at, end - at + 1)) : void(++at);
  }
  return Trim(Replace(text, "|", ""));
}

void LeaguesUIChatView::SendChatMessage() {
  const std::string message = Sendable(textInput->text());
  textInput->SetText("");
  OnChatTextEntered("");
  // A text of nothing but tags or spaces ends here, with the field already emptied.
  if (message.empty()) return;
  // Listed before it is posted, so that OnMessageResponse finds it however soon the answer comes.
  unsentMessages.push_back({message});
  Post(message);
  PlaySound("ClubMessage");
  SetTextBlock();
  ScrollToEnd();
}

void LeaguesUIChatView::Post(const std::string& message) {
  Clubs()->SendChatMessage(message, {this, &LeaguesUIChatView::OnMessageResponse});
}

void LeaguesUIChatView::OnRetryMessage() {
  OfferRetry(false);
  // The texts are collected first and posted afterwards, because an answer may erase from
  // unsentMessages, which must not happen during the loop over it. Clearing failed lets
  // OnMessageResponse match the message again.
  std::vector<std::string> again;
  for (Unsent& unsent : unsentMessages)
    if (std::exchange(unsent.failed, false)) again.push_back(unsent.text);
  for (const std::string& message : again) Post(message);
}

void LeaguesUIChatView::OnMessageResponse(bool success, const std::string& message) {
  // Answers are matched by text. Of two equal messages the first one still waiting is settled
  // first, and failed ones are passed over because they have had their answer. An answer to a
  // message that was cleared meanwhile is ignored.
  const auto answered = std::ranges::find_if(unsentMessages, [&](const Unsent& unsent) {
    return !unsent.failed && unsent.text == message;
  });
  if (answered == unsentMessages.end()) return;
  if (success) {
    unsentMessages.erase(answered);
  } else {
    answered->failed = true;
  }
  // Just the last message decides. With A failed and B still waiting, sending stays open; once B
  // has arrived, A is the last one and blocks.
  blockSendMessages = !unsentMessages.empty() && unsentMessages.back().failed;
  if (blockSendMessages) OfferRetry(true);
  OnChatTextEntered(textInput->text());
  SetTextBlock();
}

void LeaguesUIChatView::OfferRetry(bool offer) {
  retryButton->SetInteractable(offer);
  SetShown(retryButton, offer);
}

// ---- the wall ----

void LeaguesUIChatView::ScrollToEnd() const {
  scroll->SetPosition({0, 0});
}

// Behind another tab nothing has been seen. A reader who has scrolled back is left there.
void LeaguesUIChatView::SetTextBlock() {
  constexpr float kNearTheEnd = 80;
  if (!running()) return;
  // exchange returns the former club id, so this is true when the club has changed. Messages meant
  // for the former club are then dropped.
  if (std::exchange(club_, Clubs()->MyGuildServerId()) != Clubs()->MyGuildServerId())
    unsentMessages.clear();
  // Measured before the new text changes the length. With a largest offset of 1000, a reader at
  // 950 is taken along to the end and one at 900 is not.
  const bool following = scroll->maxOffset().y - scroll->offset().y < kNearTheEnd;
  chatTextBlock->SetText(Trim(showingChat ? FormatChatMessages() : FormatLogMessages()) + "\n");
  if (following) ScrollToEnd();
  // Has to stand before the write to Prefs, so that it is alive while the last chat entry is
  // stored as seen.
  const Deeds::TimePasses readingIsNoDeed;
  if (const GuildPtr club = Clubs()->MyGuild(); club && !club->chat.empty())
    Prefs::SetString(LeaguesUI_MyClubTabsNotifs::LeaguesChatLastMessagePref, club->chat.back());
}

// What stands before and behind the first such mark; without one, all of it is behind.
static std::pair<std::string, std::string> SplitAt(const std::string& entry, char mark) {
  // Without the mark, npos + 1 wraps to 0 and the second part is the whole entry. "Ann: hi" gives
  // "Ann" and "hi".
  const size_t at = entry.find(mark);
  return {at == entry.npos ? "" : entry.substr(0, at), Trim(entry.substr(at + 1))};
}

std::string LeaguesUIChatView::FormatChatMessages() const {
  const GuildPtr club = Clubs()->MyGuild();
  if (!club) return {};
  std::string wall;
  // A colon before any bar marks a member's message, so "Ann: a|b" is Ann's. "|Ann joined the
  // club" has no colon before its bar and is the club's own line, as is an entry with neither
  // mark.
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
  // Waiting and failed messages look alike here, under the player's own name and behind everything
  // the server has sent.
  for (const Unsent& unsent : unsentMessages)
    wall +=
        Format("<color=#{0}>{1}: </color><color=#{2}>{3}</color>\n\n", hex_color_tag,
               ForeignText(Clubs()->MyProfile()->Name), hex_color_unsent, ForeignText(unsent.text));
  return wall;
}

std::string LeaguesUIChatView::FormatLogMessages() const {
  const GuildPtr club = Clubs()->MyGuild();
  if (!club) return {};
  std::string wall;
  // An entry without a bar has an empty left part. ForeignText goes around the translated news,
  // since the names in it come back unescaped.
  for (const std::string& entry : club->log) {
    const auto [left, right] = SplitAt(entry, '|');
    wall += Format("<color=#{0}>{1}</color><color=#{2}>{3}</color>\n", hex_color_tag,
                   ForeignText(Trim(left)), hex_color_text,
                   " " + ForeignText(ClubNewsInPlayersLanguage(right)));
  }
  return wall;
}

}  // namespace KVQ::Social::Leagues

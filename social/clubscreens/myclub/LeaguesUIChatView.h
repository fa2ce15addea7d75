#pragma once
// The club's chat or its log, all in one label, and the line to write on. Messages that the server
// has not confirmed stand at the end in a colour of their own; those that failed can be sent again.

#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace KVQ::Social::Leagues {

class LeaguesUIChatView : public Component {
 public:
  Ref<Label> chatTextBlock;
  Ref<ScrollView> scroll;
  Ref<TextField> textInput;
  Ref<Button> chatsButton, logsButton;  // each is there while its view is, and leads to the other
  Ref<Button> sendButton, retryButton;
  Color color_tag{1, 0.969f, 0.6f, 1};  // senders
  Color color_text, color_log, color_unsent;

  void ToggleChatsLogs();
  void OnChatTextEntered(const std::string& text);
  void SendChatMessage();
  void OnRetryMessage();
  void OnMessageResponse(bool success, const std::string& message);
  void SetTextBlock();
  std::string FormatChatMessages() const;
  std::string FormatLogMessages() const;

  void OnMyGuildChatUpdate();
  void OnCreated() override;
  void OnEnabled() override;

 private:
  struct Unsent {
    std::string text;
    bool failed = false;  // else it is on its way
  };

  void Post(const std::string& message);
  void OfferRetry(bool offer);
  void ScrollToEnd() const;

  std::string hex_color_tag, hex_color_text, hex_color_log, hex_color_unsent;
  bool showingChat = true;
  bool blockSendMessages = false;  // from the failure of the newest message to the next refresh
  std::vector<Unsent> unsentMessages;
  int club_ = -1;  // for which those were written
};

}  // namespace KVQ::Social::Leagues

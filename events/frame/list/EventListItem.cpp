#include "events/frame/list/EventListItem.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/SceneDictator.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventLook.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/frame/list/WGEventsListPopup.h"
#include "net/PanelryNetworkedButton.h"

using Item = EventListItem;
static const auto described = Describe<Item, Component>("EventListItem")
                                  .Required("titleText", &Item::titleText)
                                  .Required("timerText", &Item::timerText)
                                  .Field("viewEventButtonText", &Item::viewEventButtonText)
                                  .Required("button", &Item::button)
                                  .Required("contentLoader", &Item::contentLoader)
                                  .Required("look", &Item::look)
                                  .Required("buttonBase", &Item::buttonBase)
                                  .Required("rewardReadyBase", &Item::rewardReadyBase);

void Item::InitWithEventHandler(WGEventHandler& handler) {
  myHandler = &handler;
  button->OnConnectionClick.Set(this, &Item::OpenEvent);
  Every(1, "refresh", {this, &Item::Refresh});
  look->Show(handler);
  titleText->SetText(Format(MetaGame().GetTitleFormat(), handler.GetEventDisplayName()));
  if (viewEventButtonText) viewEventButtonText->SetText(handler.EventContentItemButtonText());
  if (handler.IsRewardReadyToCollect()) buttonBase->SetSprite(rewardReadyBase);
  SetTimerText(handler.GetTimeEnd());
  handler.LoadEventListItemContent(*contentLoader);
}

void Item::SetTimerText(DateTime timeEnd) {
  std::string text = myHandler->GetCustomizedEventListItemTimerText();
  if (text.empty())
    text = timeEnd == DateTime::Latest() ? "-" : TimeLeft::Full(myHandler->GetTimeLeft());
  timerText->SetText(text);
}

void Item::Refresh() {
  if (!myHandler || !myHandler->IsOnShow()) return object()->Destroy();
  SetTimerText(myHandler->GetTimeEnd());
}

void Item::OpenEvent(bool connected) {
  if (!myHandler || std::exchange(opened_, true)) return;
  myHandler->OnMyPopupWasClosed_action = [] {
    MetaGame().ShowPanelryMonolith<WGEventsListPopup>(false);
  };
  if (SceneDictator::IsInGameScene())
    myHandler->OnGameButtonPressed(connected);
  else
    myHandler->OnMainMenuButtonPressed(connected);
}

// The block puzzle's own notification, for the test of all of them.

#include "debug/panel/QaPanel_Instantiator.h"
#include "games/blocks/player/SlabwisePlayer.h"

static const Step livesFull(Games{GameId::Timberlyn}, QaPanel_Instantiator::SendsAllNotifications(),
                            0, [] {
                              Tessarock::SlabwisePlayer::Instance()->SendLivesFullNotification(
                                  TimeSpan());
                            });

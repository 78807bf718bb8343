#pragma once

#include "data/records/chat.h"
#include "server/call.h"

// The chat that all players of a server share. It keeps the latest messages, and all reports.
namespace Chat {

Reply<nChatNews> ListMessages(Call& call);  // Returns the messages after the id `call.pathNumber`.
Reply<nChatNews> SendMessage(Call& call, const nChatMessageRequest& request);
Reply<nIdCnt> ReportMessage(Call& call, const nChatReport& report);  // Returns the message's id.

}  // namespace Chat

#pragma once

#include "data/records/answers/mail.h"
#include "data/records/answers/player.h"
#include "data/records/mail.h"
#include "data/records/notices.h"
#include "server/call.h"

// Mails with gifts, coupons, and the team's notices.
namespace Mail {

// Header and title are keys of the localized texts.
void Send(Player& player, const char* header, const char* title, const std::vector<nReward>& rewards,
          DateTime now);

// Mails rewards that weren't claimed in time. The header names the screen that they come from.
void SendUnclaimed(Call& call, const char* header, const std::vector<nGoods>& goods);
// Returns the error for a refused reward of any feature: `reason`, or REWARD_MAILED if rewards with this
// header have just been mailed. A client's day begins some seconds late, and until then it still offers them.
eErrorCode ClaimError(const Call& call, std::string_view header,
                      eErrorCode reason = eErrorCode::UNABLE_REWARD);

// Puts new mails to all players into the caller's mailbox, removes expired ones, and returns how many are
// left.
int CountUnclaimed(Call& call);

Reply<nMailRefreshReturn> List(Call& call);
Reply<nMailRefreshReturn> ListPast(Call& call);  // Returns the mails that were already read.
// These two also grant the gifts.
Reply<nMailGetReturn> ReadOne(Call& call, const nIdStr& request);
Reply<nMailGetReturn> ReadAll(Call& call);

Reply<nGoodsGet> UseCoupon(Call& call, const nCoupon& request);
Reply<dNoticeDatas> Notices(Call& call);
Reply<dChatNoticeDatas> ChatNotices(Call& call);

}  // namespace Mail

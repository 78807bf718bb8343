#pragma once

#include "data/records/answers/mail.h"
#include "data/records/answers/player.h"
#include "data/records/mail.h"
#include "data/records/notices.h"
#include "server/call.h"

// Letters with gifts, coupons, and what the team has to say.
namespace Mail {

// Header and title are keys of the localised texts.
void Send(Player& player, const char* header, const char* title, const std::vector<nReward>& rewards,
          DateTime now);

int Unread(Call& call);  // how many

Reply<nMailRefreshReturn> List(Call& call);
Reply<nMailRefreshReturn> Past(Call& call);
Reply<nMailGetReturn> ReadOne(Call& call, const nIdStr& request);
Reply<nMailGetReturn> ReadAll(Call& call);
Reply<nGoodsGet> UseCoupon(Call& call, const nCoupon& request);
Reply<dNoticeDatas> Notices(Call& call);
Reply<dChatNoticeDatas> ChatNotices(Call& call);

}  // namespace Mail

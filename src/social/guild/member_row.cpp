#include "social/guild/member_row.h"

#include "core/format_string.h"
#include "core/time_utils.h"
#include "data/records/guild.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "social/guild/guild_texts.h"
#include "store/families/player.h"
#include "ui/kit/text_colors.h"
#include "ui/plan/player_row.h"

REGISTER_COMPONENT(MemberRow)

namespace {

constexpr Color OnlineColor = Color::Bytes(255, 248, 170);

}  // namespace

void MemberRow::Bind(Binder& bind) {
    bind.Part("standIn", standInSign_);
}

void MemberRow::Show(const cGuildMember& member, LastVisit lastVisit) {
    auto& row = *object->Get<PlayerRow>();
    row.Show(PlayerSummary::Of(member.userCode, member.playerName, member.playerIcon, member.playerLv,
                               member.auth),
             GuildTexts::RoleText(member.auth));
    const bool isPlayer = member.userCode == DataHandler::PlayData->userCode;
    // A member without a time is online now.
    const bool isConnected = isPlayer || member.lastConnectAt == DateTime();
    // Zero for a connected member, so he passes the test below. For others, 9 minutes still count
    // as online, but exactly 10 don't.
    const TimeSpan away = isConnected ? TimeSpan() : TimeUtils::Now() - member.lastConnectAt;
    const bool isOnline = away < TimeSpan::Minutes(10);
    const bool showsVisit = !member.standIn && (isOnline || lastVisit == LastVisit::Always);
    row.SetState(showsVisit ? FormatString::TextLastSeen(away) : std::string(),
                 isOnline ? OnlineColor : TextColors::Faint);
    standInSign_->SetActive(member.standIn);
}

// A request has no role and no visit to show, so the state text is cleared.
void MemberRow::Show(const dGuildJoin& request) {
    auto& row = *object->Get<PlayerRow>();
    row.Show(PlayerSummary::Of(request.userCode, request.playerName, request.playerIcon, request.playerLv));
    row.SetState({}, TextColors::Plain);
    standInSign_->SetActive(request.standIn);
}

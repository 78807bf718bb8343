#include "social/guild/member_row.h"

#include "core/format_string.h"
#include "core/time_utils.h"
#include "data/records/guild.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "social/guild/guild_texts.h"
#include "store/families/player.h"
#include "ui/kit/ink.h"
#include "ui/plan/player_row.h"

REGISTER_COMPONENT(MemberRow)

void MemberRow::Bind(Binder& bind) {
    bind.Part("standIn", standIn_);
}

void MemberRow::Show(const cGuildMember& member, Seen lastVisit) {
    auto& row = *object->Get<PlayerRow>();
    row.Show(RowFace::Of(member.userCode, member.playerName, member.playerIcon, member.playerLv, member.auth),
             GuildTexts::Role(member.auth));
    const bool own = member.userCode == DataHandler::PlayData->userCode;
    const TimeSpan away = own ? TimeSpan() : TimeUtils::Now() - member.lastConnectAt;
    const bool isOnline = away < TimeSpan::Minutes(10);
    const bool showsVisit = !member.standIn && (isOnline || lastVisit == Everybody);
    row.SetState(showsVisit ? FormatString::TextLastSeen(away) : std::string(),
                 isOnline ? Ink::Better : Ink::Faint);
    standIn_->SetActive(member.standIn);
}

void MemberRow::Show(const dGuildJoin& request) {
    auto& row = *object->Get<PlayerRow>();
    row.Show(RowFace::Of(request.userCode, request.playerName, request.playerIcon, request.playerLv));
    row.SetState({}, Ink::Plain);
    standIn_->SetActive(request.standIn);
}

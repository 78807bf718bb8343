#include "server/features/account.h"
#include "server/features/attendance.h"
#include "server/features/mail.h"
#include "server/features/profile.h"
#include "server/features/progress.h"
#include "server/route.h"

// A new path is one row here and its handler in `features/`.
std::span<const Route> Routes() {
    using enum Access;
    static constexpr Route routes[] = {
        Get<Account::GameInfo>("game/info", Everyone),
        Post<Account::MasterLogin>("game/master/login", SignedIn),
        Post<Account::Login>("game/login", SignedIn),
        Get<Account::SystemData>("game/system", SignedIn),
        Get<Account::PlayData>("game/play"),
        Post<Account::Remove>("game/removedata", SignedIn),
        Post<Account::RemoveAccount>("game/removeaccount", SignedIn),
        Get<Mail::Notices>("game/notice"),
        Get<Mail::ChatNotices>("game/noticechat"),

        Post<Progress::Save>("user/save"),
        Post<Progress::ClearStage>("user/stage"),
        Post<Progress::SaveBooks>("book/save"),
        Post<Profile::Rename>("user/rename"),
        Post<Profile::Other>("user/other"),
        Post<Profile::SavePreset>("user/preset/save"),
        Post<Profile::RenamePreset>("user/preset/rename"),

        Post<Attendance::Info>("attend/info"),
        Post<Attendance::Get>("attend/get"),
        Get<Mail::List>("mail/info"),
        Get<Mail::Past>("mail/past"),
        Post<Mail::ReadOne>("mail/readone"),
        Post<Mail::ReadAll>("mail/readall"),
        Post<Mail::UseCoupon>("coupon/use"),
    };
    return routes;
}

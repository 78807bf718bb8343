#include "server/features/account.h"
#include "server/features/progress.h"
#include "server/route.h"

// A new path is one row here and its handler in `features/`.
std::span<const Route> Routes() {
    using enum Access;
    static constexpr Route routes[] = {
        Get<Account::GameInfo>("game/info", Everyone),
        Post<Account::MasterLogin>("game/master/login", Access::Account),
        Post<Account::Login>("game/login", Access::Account),
        Get<Account::SystemData>("game/system", Access::Account),
        Get<Account::PlayData>("game/play"),
        Post<Account::Remove>("game/removedata", Access::Account),
        Post<Account::RemoveAccount>("game/removeaccount", Access::Account),

        Post<Progress::Save>("user/save"),
        Post<Progress::Stage>("user/stage"),
        Post<Progress::BookSave>("book/save"),
        Post<Progress::AttendInfo>("attend/info"),
    };
    return routes;
}

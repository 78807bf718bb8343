#include "session/net/server_errors.h"

#include <fmt/format.h>

#include <algorithm>
#include <span>
#include <string>

#include "core/localization_text.h"
#include "session/net/exchange.h"
#include "session/net/server_client.h"
#include "session/quit.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/popup_layer.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"

namespace ServerErrors {

namespace {

// Fatal and all values after it stop the client.
enum class Show { Nothing, Popup, News, Toast, Fatal, Replaced, Update, Banned };

struct Rule {
    template <class Code>
    constexpr Rule(Code code, Show show, const char* key = "") : code(int(code)), show(show), key(key) {}
    int code;
    Show show;
    const char* key;
};

using enum eErrorCode;
constexpr Rule ByCode[] = {
    {NOT_ENOUGH_CURRENCY, Show::Popup, "msg_nogood"},
    {UNABLE_PURCHASE, Show::Popup, "error_nobuyshop"},
    {UNABLE_REWARD, Show::Popup, "msg_unablerew"},
    {COUPON_INVALID, Show::Popup, "setting_couponfail"},
    {REWARD_MAILED, Show::News, "msg_rewardmailed"},
    {UNABLE_GEAR, Show::Popup, "msg_unablegear"},
    {UNABLE_DG_LV, Show::Popup, "error_dgdiff"},
    {NOT_MATCHED_USERDATA, Show::Popup, "error_userdata"},
    {INVALID_DATA, Show::Popup, "error_data"},
    {NOT_MATCHED_AREA, Show::Popup, "error_stage"},
    {NOT_MATCHED_COND, Show::Popup, "error_notcond"},
    {NO_PERMISSION, Show::Popup, "error_nopermission"},
    {NOT_MATCHED_QUEST, Show::Popup, "error_quest"},
    {SEASON_OVER, Show::News, "msg_seasonover"},
    {NO_OPPONENT, Show::Toast, "pvp_nobody"},
    {PLAYER_GONE, Show::Toast, "error_noplayer"},
    {DUPLICATED_NAME, Show::Popup, "error_usedname"},
    {FORBIDDEN_NAME, Show::Popup, "error_unusablename"},
    {DEFAULT_NAME, Show::Popup, "error_unusablename"},
    {ALREADY_HAVE, Show::Popup, "error_have"},
    {CROSS_SERVER, Show::Fatal, "error_othersv"},
    {BAD_REQUEST_VALIDATION, Show::Popup, "error_request"},
    {NOT_MATCHED_STAGE, Show::Popup, "error_stage"},
    {NOT_MATCHED_SPEC, Show::Popup, "error_spec"},
    {NOT_ENOUGH_DG_JOIN, Show::Popup, "msg_noticket"},
    {UNAUTHORIZED_ACCESS_TOKEN, Show::Fatal, "error_user"},
    {EXPIRED_ACCESS_TOKEN, Show::Popup, "error_token"},
    {FORBIDDEN_OS, Show::Fatal, "error_os"},
    {FORBIDDEN_GAME_VERSION_FORMAT, Show::Update, "error_ver"},
    {FORBIDDEN_GAME_VERSION, Show::Update, "error_gamever"},
    {FORBIDDEN_GAME_MAINTENANCE, Show::Fatal, "msg_inspect"},
    {FORBIDDEN_BAN_USER, Show::Banned, "error_block"},
    {FORBIDDEN_ACCESS_TOKEN, Show::Fatal, "error_usertoken"},
    {MULTI_CONNECTION, Show::Replaced, "error_multiconnect"},
    {FORBIDDEN_NOT_ALLOWED, Show::Fatal, "error_notallowed"},
    {EMPTY_DATA, Show::Popup, "error_nodata"},
    {GUILD_NAME_USED, Show::Toast, "guild_name_used"},
    {GUILD_NAME_INVALID, Show::Toast, "guild_name_invalid"},
    {GUILD_JOIN_GUILD, Show::Toast, "guild_alreadyjoin"},
    {GUILD_JOIN_BANISH, Show::Toast, "guild_join_banish"},
    {GUILD_JOIN_FULL, Show::Toast, "guild_full_join"},
    {GUILD_JOIN_TIME, Show::Toast, "guild_join_leave"},
    {GUILD_CREATE_TIME, Show::Toast, "guild_join_leave"},
    {GUILD_BANISH_TIME, Show::Toast, "guild_banish_day"},
    {GUILD_NOMINATE_FULL, Show::Toast, "guild_full_nominate"},
    {GUILD_NO_AUTH, Show::Toast, "guild_noauth"},
    {GUILD_NO_USER, Show::Toast, "guild_nouser"},
    {GUILD_NO_JOIN, Show::Toast, "guild_nojoin"},
    {GUILD_NO_GUILD, Show::Toast, "guild_noguild"},
    {GUILD_NO_GUILDJOINED, Show::Toast, "guild_noguildjoined"},
    {GUILD_NO_JOIN_REQ, Show::Toast, "guild_nojoinreq"},
    {GUILD_USER_OTHER, Show::Toast, "guild_userother"},
    {GUILD_JOIN_OTHER, Show::Toast, "guild_join_cancel"},
    {GUILD_NO_MISSION, Show::Toast, "guild_noquest"},
    {GUILD_FACILITY_MAX, Show::Nothing},
    {GUILD_NO_SOS, Show::Toast, "guild_nosos"},
    {GUILD_NO_FACILITY_CNT, Show::Nothing},
    {ARMOR_NO_ITEM, Show::Toast, "error_noitem"},
    {NOT_ENOUGH_SUPPLY, Show::Toast, "msg_noitem"},
    {SUPPLY_NO_SELECT, Show::Toast, "error_noitem"},
    {SUPPLY_MAX_LV, Show::Toast, "error_maxlv"},
    {SUPPLY_NOT_UPGRADE, Show::Nothing},
    {SUPPLY_NO_ADS, Show::Toast, "msg_noadscnt"},
    {DB_ROLLBACK, Show::Popup, "error_db"},
    {DAMAGED_PLAYER, Show::Fatal, "error_damagedplayer"},
    {DEFAULT_INTERNAL_ERROR, Show::Popup, "error_sv"},
};

// Rules for errors without a known code.
constexpr Rule ByHttpStatus[] = {
    {ResCode::INVALID_REQUEST_FORMAT, Show::Popup, "error_requestformat"},
    {ResCode::INVALID_TOKEN, Show::Fatal, "error_token"},
    {ResCode::NO_AUTHORITY, Show::Fatal, "error_authority"},
    {ResCode::NO_FILE, Show::Popup, "error_nofile"},
    {ResCode::AWS_EXCEPTION, Show::Popup, "error_aws"},
    {ResCode::API_EXCEPTION, Show::Popup, "error_api"},
};

const Rule* Find(std::span<const Rule> rules, int code) {
    const auto found = std::ranges::find(rules, code, &Rule::code);
    return found == rules.end() ? nullptr : &*found;
}

// Returns whether the caller tells the player about the error. Errors that end the game are always shown
// here.
bool IsQuiet(const Exchange& failed) {
    if (!failed.options.quiet) return false;
    const Setback& failure = *failed.setback;
    const Rule* rule = Find(ByCode, int(failure.error.code));
    return failure.kind != Setback::Refused || !rule || rule->show < Show::Fatal;
}

void ShowAs(const Rule& rule, const Setback& failure) {
    using LocalizationText::GetText;
    const std::string numbered = fmt::format("{}-{}-{} {}", failure.error.status, failure.httpStatus,
                                             int(failure.error.code), GetText(rule.key));
    const bool stops = rule.show >= Show::Fatal;
    if (stops) PopupLayer::CloseAll();  // Few popups fit, and this one must be seen.
    switch (rule.show) {
        case Show::Nothing: break;
        case Show::Popup: MessagePopup::Open({.message = numbered}); break;
        // Nothing went wrong, so no error number is shown.
        case Show::News: MessagePopup::Say(rule.key); break;
        case Show::Toast: Toast::Say(rule.key); break;
        case Show::Fatal:
        case Show::Replaced: MessagePopup::Open({.message = numbered, .yes = Quit::Now}); break;
        case Show::Update: Quit::AskToUpdate(numbered); break;
        case Show::Banned:
            QuestionPopup::Open({.message = numbered,
                                 .yes = Quit::ToTitleAfterSave,
                                 .no = Quit::Now,
                                 .title = GetText("all_logout"),
                                 .yesText = GetText("all_logout"),
                                 .noText = GetText("all_quitdo")});
            break;
    }
    if (rule.show == Show::Replaced)
        ServerClient::Instance().StopPlay();
    else if (stops)
        ServerClient::Instance().Stop();
}

}  // namespace

void Tell(const Exchange& failed) {
    if (IsQuiet(failed)) return;
    const Setback& failure = *failed.setback;
    switch (failure.kind) {
        case Setback::SignedOut: return MessagePopup::Say("error_user");
        case Setback::Unreached:
        case Setback::Lost: return MessagePopup::Say("error_unstablenetwork");
        case Setback::Empty: return MessagePopup::Say("error_emptydata");
        case Setback::Unreadable: return MessagePopup::Say("error_json");
        case Setback::Turned:
        case Setback::Refused: break;
    }
    if (failed.isFile) return;  // The caller handles missing files.
    const Rule* rule = Find(ByCode, int(failure.error.code));
    if (!rule) rule = Find(ByHttpStatus, failure.httpStatus);
    if (rule) ShowAs(*rule, failure);
}

}  // namespace ServerErrors

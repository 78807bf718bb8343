/*
 * Turns a request's last failure into what the player sees, and stops the client if the game can't
 * go on. ShowError first leaves out what a quiet request's caller handles, then gives broken or
 * unreadable answers a fixed text by kind. What remains is looked up in two constant tables, by
 * the game's error code and then by HTTP status. ApplyRule opens the popup or toast of the rule
 * that was found and, for the values from Fatal on, stops ServerClient. ServerClient::Run calls
 * this after the last attempt; the request's failure must be set, because it is dereferenced
 * without a check.
 */
#include "session/net/server_errors.h"

#include <fmt/format.h>

#include <algorithm>
#include <span>
#include <string>

#include "core/localization_text.h"
#include "platform/platform_account.h"
#include "session/net/request_state.h"
#include "session/net/server_client.h"
#include "session/quit.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/popup_layer.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"

namespace ServerErrors {

namespace {

// Fatal and all values after it stop the client.
enum class Display { Nothing, Popup, PlainPopup, Toast, Fatal, OtherStart, Update, Banned };

// Both tables share this type, and the code is a plain int that doesn't say whether it is a game
// code or an HTTP status. The tables must therefore stay separate, each searched with its own kind
// of number.
struct DisplayRule {
    template <class Code>
    constexpr DisplayRule(Code code, Display show, const char* key = "")
        : code(int(code)), display(show), textKey(key) {}
    int code;
    Display display;
    // Only the pointer is stored, so the key must live as long as the table, as string literals
    // do.
    const char* textKey;
};

using enum eErrorCode;
// The first row with a code wins, so a second row for the same code would have no effect. A row
// with Display::Nothing differs from a missing row: GUILD_FACILITY_MAX ends the search and shows
// nothing, while a code without a row goes on to HttpStatusRules.
constexpr DisplayRule CodeRules[] = {
    {NOT_ENOUGH_CURRENCY, Display::Popup, "msg_nogood"},
    {UNABLE_PURCHASE, Display::Popup, "error_nobuyshop"},
    {UNABLE_REWARD, Display::Popup, "msg_unablerew"},
    {COUPON_INVALID, Display::Popup, "setting_couponfail"},
    {REWARD_MAILED, Display::PlainPopup, "msg_rewardmailed"},
    {UNABLE_GEAR, Display::Popup, "msg_unablegear"},
    {UNABLE_DG_LV, Display::Popup, "error_dgdiff"},
    {NOT_MATCHED_USERDATA, Display::Popup, "error_userdata"},
    {INVALID_DATA, Display::Popup, "error_data"},
    {NOT_MATCHED_AREA, Display::Popup, "error_stage"},
    {NOT_MATCHED_COND, Display::Popup, "error_notcond"},
    {NO_PERMISSION, Display::Popup, "error_nopermission"},
    {NOT_MATCHED_QUEST, Display::Popup, "error_quest"},
    {SEASON_OVER, Display::PlainPopup, "msg_seasonover"},
    {NO_OPPONENT, Display::Toast, "pvp_nobody"},
    {PLAYER_GONE, Display::Toast, "error_noplayer"},
    {DUPLICATED_NAME, Display::Popup, "error_usedname"},
    {FORBIDDEN_NAME, Display::Popup, "error_unusablename"},
    {DEFAULT_NAME, Display::Popup, "error_unusablename"},
    {ALREADY_HAVE, Display::Popup, "error_have"},
    {CROSS_SERVER, Display::Fatal, "error_othersv"},
    {BAD_REQUEST_VALIDATION, Display::Popup, "error_request"},
    {NOT_MATCHED_STAGE, Display::Popup, "error_stage"},
    {NOT_MATCHED_SPEC, Display::Popup, "error_spec"},
    {NOT_ENOUGH_DG_JOIN, Display::Popup, "msg_noticket"},
    {UNAUTHORIZED_ACCESS_TOKEN, Display::Fatal, "error_user"},
    {EXPIRED_ACCESS_TOKEN, Display::Popup, "error_token"},
    {FORBIDDEN_OS, Display::Fatal, "error_os"},
    {FORBIDDEN_GAME_VERSION_FORMAT, Display::Update, "error_ver"},
    {FORBIDDEN_GAME_VERSION, Display::Update, "error_gamever"},
    {FORBIDDEN_GAME_MAINTENANCE, Display::Fatal, "msg_inspect"},
    {FORBIDDEN_BAN_USER, Display::Banned, "error_block"},
    {FORBIDDEN_ACCESS_TOKEN, Display::Fatal, "error_usertoken"},
    {MULTI_CONNECTION, Display::OtherStart, "error_multiconnect"},
    {FORBIDDEN_NOT_ALLOWED, Display::Fatal, "error_notallowed"},
    {EMPTY_DATA, Display::Popup, "error_nodata"},
    {GUILD_NAME_USED, Display::Toast, "guild_name_used"},
    {GUILD_NAME_INVALID, Display::Toast, "guild_name_invalid"},
    {GUILD_JOIN_GUILD, Display::Toast, "guild_alreadyjoin"},
    {GUILD_JOIN_BANISH, Display::Toast, "guild_join_banish"},
    {GUILD_JOIN_FULL, Display::Toast, "guild_full_join"},
    {GUILD_JOIN_TIME, Display::Toast, "guild_join_leave"},
    {GUILD_CREATE_TIME, Display::Toast, "guild_join_leave"},
    {GUILD_BANISH_TIME, Display::Toast, "guild_banish_day"},
    {GUILD_NOMINATE_FULL, Display::Toast, "guild_full_nominate"},
    {GUILD_NO_AUTH, Display::Toast, "guild_noauth"},
    {GUILD_NO_USER, Display::Toast, "guild_nouser"},
    {GUILD_NO_JOIN, Display::Toast, "guild_nojoin"},
    {GUILD_NO_GUILD, Display::Toast, "guild_noguild"},
    {GUILD_NO_GUILDJOINED, Display::Toast, "guild_noguildjoined"},
    {GUILD_NO_JOIN_REQ, Display::Toast, "guild_nojoinreq"},
    {GUILD_USER_OTHER, Display::Toast, "guild_userother"},
    {GUILD_JOIN_OTHER, Display::Toast, "guild_join_cancel"},
    {GUILD_NO_MISSION, Display::Toast, "guild_noquest"},
    {GUILD_FACILITY_MAX, Display::Nothing},
    {GUILD_NO_SOS, Display::Toast, "guild_nosos"},
    {GUILD_NO_FACILITY_CNT, Display::Nothing},
    {ARMOR_NO_ITEM, Display::Toast, "error_noitem"},
    {NOT_ENOUGH_SUPPLY, Display::Toast, "msg_noitem"},
    {SUPPLY_NO_SELECT, Display::Toast, "error_noitem"},
    {SUPPLY_MAX_LV, Display::Toast, "error_maxlv"},
    {SUPPLY_NOT_UPGRADE, Display::Nothing},
    {SUPPLY_NO_ADS, Display::Toast, "msg_noadscnt"},
    {DB_ROLLBACK, Display::Popup, "error_db"},
    {DAMAGED_PLAYER, Display::Fatal, "error_damagedplayer"},
    {DEFAULT_INTERNAL_ERROR, Display::Popup, "error_sv"},
};

// Rules for errors without a known code.
constexpr DisplayRule HttpStatusRules[] = {
    {ResCode::INVALID_REQUEST_FORMAT, Display::Popup, "error_requestformat"},
    {ResCode::INVALID_TOKEN, Display::Fatal, "error_token"},
    {ResCode::NO_AUTHORITY, Display::Fatal, "error_authority"},
    {ResCode::NO_FILE, Display::Popup, "error_nofile"},
    {ResCode::AWS_EXCEPTION, Display::Popup, "error_aws"},
    {ResCode::API_EXCEPTION, Display::Popup, "error_api"},
};

// Searches from the front and returns a pointer into the table, or null if no row has the code.
// The tables are constants, so the pointer stays valid.
const DisplayRule* FindRule(std::span<const DisplayRule> rules, int code) {
    const auto found = std::ranges::find(rules, code, &DisplayRule::code);
    return found == rules.end() ? nullptr : &*found;
}

// Returns whether it is left to the caller to tell the player about the error. Error codes that stop the
// client are always shown here.
bool IsHandledByCaller(const RequestState& failed) {
    if (!failed.options.quiet) return false;
    const RequestFailure& failure = *failed.failure;
    const DisplayRule* rule = FindRule(CodeRules, int(failure.error.code));
    // Compares by the order of Display. For a quiet request, a refusal with NOT_ENOUGH_CURRENCY is
    // a Popup, below Fatal, so the caller handles it; MULTI_CONNECTION is OtherStart, above Fatal,
    // so it is shown here.
    return failure.kind != RequestFailure::Refused || !rule || rule->display < Display::Fatal;
}

// The yes answer to the popup about a ban. It signs out before it asks the game to end.
void SignOutAndQuit() {
    Service<PlatformAccount>::Get().SignOut();
    Quit::Now();
}

void ApplyRule(const DisplayRule& rule, const RequestFailure& failure) {
    using LocalizationText::GetText;
    // With status 2, HTTP status 400, code 37 and the text "Busy", this gives "2-400-37 Busy".
    const std::string numbered = fmt::format("{}-{}-{} {}", failure.error.status, failure.httpStatus,
                                             int(failure.error.code), GetText(rule.textKey));
    // A new Display value that stops the client must stand after Fatal in the enum, and one that
    // doesn't must stand before it.
    const bool stops = rule.display >= Display::Fatal;
    // This has to come before the switch, or it would close the message that is opened there.
    if (stops) PopupLayer::CloseAll();  // If too many popups were open, this one wouldn't be shown.
    switch (rule.display) {
        case Display::Nothing: break;
        case Display::Popup: MessagePopup::Open({.message = numbered}); break;
        // Nothing went wrong, so no error number is shown.
        case Display::PlainPopup: MessagePopup::OpenByKey(rule.textKey); break;
        case Display::Toast: Toast::OpenByKey(rule.textKey); break;
        case Display::Fatal:
        case Display::OtherStart: MessagePopup::Open({.message = numbered, .yes = Quit::Now}); break;
        case Display::Update: Quit::ShowUpdatePopup(numbered); break;
        case Display::Banned:
            // Both answers end the game; they differ only in whether the player is signed out
            // first.
            QuestionPopup::Open({.message = numbered,
                                 .yes = SignOutAndQuit,
                                 .no = Quit::Now,
                                 .title = GetText("all_logout"),
                                 .yesText = GetText("all_logout"),
                                 .noText = GetText("all_quitdo")});
            break;
    }
    // StopPlay also marks the game as no longer playing, which prevents the server save on
    // closing, and freezes time. After either call Run doesn't set the request's done to true, so
    // code that waits for it must not count on an answer.
    if (rule.display == Display::OtherStart)
        ServerClient::Instance().StopPlay();
    else if (stops)
        ServerClient::Instance().Stop();
}

}  // namespace

void ShowError(const RequestState& failed) {
    if (IsHandledByCaller(failed)) return;
    const RequestFailure& failure = *failed.failure;
    // The kind has to choose the text here, because SendOnce gives SignedOut and Unreachable the
    // same code, INVALID_USER.
    switch (failure.kind) {
        case RequestFailure::SignedOut: return MessagePopup::OpenByKey("error_user");
        case RequestFailure::Unreachable:
        case RequestFailure::ConnectionLost: return MessagePopup::OpenByKey("error_unstablenetwork");
        case RequestFailure::EmptyAnswer: return MessagePopup::OpenByKey("error_emptydata");
        case RequestFailure::InvalidAnswer: return MessagePopup::OpenByKey("error_json");
        case RequestFailure::GatewayError:
        case RequestFailure::Refused: break;
    }
    // Only GatewayError and Refused get this far, so a lost connection during a download has
    // already been shown above.
    if (failed.isFile) return;  // The caller handles missing files.
    const DisplayRule* rule = FindRule(CodeRules, int(failure.error.code));
    // The HTTP status counts only if the game's code has no row. A known code wins even if the
    // status has a stricter rule.
    if (!rule) rule = FindRule(HttpStatusRules, failure.httpStatus);
    // If neither table has a row, the player sees nothing, and the warning that Run has logged is
    // what remains.
    if (rule) ApplyRule(*rule, failure);
}

}  // namespace ServerErrors

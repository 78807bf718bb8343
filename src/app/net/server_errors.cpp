/*
 * Maps a failed answer to what the player is shown and tells the caller whether the game can go
 * on. CheckError looks the code up in one constant table and falls back to a second one keyed by
 * HTTP status; the rule found names the kind of display and the text's key. Three of the kinds
 * also stop the connection through Stop, and their Fatal result makes ServerClient end the request
 * without a callback.
 */
#include "app/net/server_errors.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>
#include <string>

#include "app/net/sv_connect_manager.h"
#include "app/session/single_mgr.h"
#include "core/localization_text.h"

namespace ServerErrors {

namespace {

// Fatal, Update and Banned stop the client and differ in the buttons they offer; after the other
// three, the request's failed callback still follows.
enum class Show { Nothing, Popup, Toast, Fatal, Update, Banned };

// The key is a localization key, not the text itself; it is looked up when the error is shown, so
// the language in use then applies.
struct Rule {
    int code;
    Show show;
    const char* key;
};

// Searched from the front, so the order is free, but a code listed twice would use its first rule.
// A code with Show::Nothing still belongs here: without its rule the HTTP status would choose a
// message. For 40102, ServerClient::Explain has already told the player.
constexpr Rule byCode[] = {
    {100, Show::Popup, "msg_nogood"},
    {101, Show::Popup, "error_nobuyshop"},
    {102, Show::Popup, "msg_unablerew"},
    {103, Show::Popup, "setting_couponfail"},
    {120, Show::Popup, "msg_unablegear"},
    {121, Show::Popup, "error_dgdiff"},
    {200, Show::Popup, "error_userdata"},
    {201, Show::Popup, "error_data"},
    {202, Show::Popup, "error_stage"},
    {203, Show::Popup, "error_notcond"},
    {204, Show::Popup, "error_nopermission"},
    {205, Show::Popup, "error_quest"},
    {301, Show::Popup, "error_usedname"},
    {302, Show::Popup, "error_unusablename"},
    {303, Show::Popup, "error_unusablename"},
    {400, Show::Popup, "error_have"},
    {401, Show::Fatal, "error_othersv"},
    {40000, Show::Popup, "error_request"},
    {40022, Show::Popup, "error_stage"},
    {40030, Show::Popup, "error_spec"},
    {40090, Show::Popup, "msg_noticket"},
    {40101, Show::Fatal, "error_user"},
    {40102, Show::Nothing, ""},
    {40301, Show::Fatal, "error_os"},
    {40311, Show::Update, "error_ver"},
    {40312, Show::Update, "error_gamever"},
    {40313, Show::Fatal, "msg_inspect"},
    {40331, Show::Banned, "error_block"},
    {40332, Show::Fatal, "error_usertoken"},
    {40333, Show::Fatal, "error_multiconnect"},
    {40399, Show::Fatal, "error_notallowed"},
    {40401, Show::Popup, "error_nodata"},
    {40501, Show::Toast, "guild_name_used"},
    {40502, Show::Toast, "guild_name_invalid"},
    {40503, Show::Toast, "guild_alreadyjoin"},
    {40504, Show::Toast, "guild_join_banish"},
    {40505, Show::Toast, "guild_full_join"},
    {40506, Show::Toast, "guild_join_leave"},
    {40507, Show::Toast, "guild_join_leave"},
    {40508, Show::Toast, "guild_banish_day"},
    {40509, Show::Toast, "guild_full_nominate"},
    {40510, Show::Toast, "guild_noauth"},
    {40511, Show::Toast, "guild_nouser"},
    {40512, Show::Toast, "guild_nojoin"},
    {40513, Show::Toast, "guild_noguild"},
    {40514, Show::Toast, "guild_noguildjoined"},
    {40515, Show::Toast, "guild_nojoinreq"},
    {40516, Show::Toast, "guild_userother"},
    {40517, Show::Toast, "guild_join_cancel"},
    {40518, Show::Toast, "guild_noquest"},
    {40519, Show::Nothing, ""},
    {40520, Show::Toast, "guild_nosos"},
    {40521, Show::Nothing, ""},
    {40551, Show::Toast, "error_noitem"},
    {40552, Show::Toast, "msg_noitem"},
    {40553, Show::Toast, "error_noitem"},
    {40554, Show::Toast, "error_maxlv"},
    {40555, Show::Nothing, ""},
    {40556, Show::Toast, "msg_noadscnt"},
    {50001, Show::Popup, "error_db"},
    {50099, Show::Popup, "error_sv"},
};

// Kept apart from the codes because the numbers overlap: code 400 gives "error_have", while HTTP
// status 400 with an unlisted code gives "error_requestformat".
constexpr Rule byHttpStatus[] = {
    {400, Show::Popup, "error_requestformat"}, {401, Show::Fatal, "error_token"},
    {403, Show::Fatal, "error_authority"},     {404, Show::Popup, "error_nofile"},
    {500, Show::Popup, "error_aws"},           {503, Show::Popup, "error_api"},
};

template <size_t N>
const Rule* Find(const Rule (&rules)[N], int code) {
    // The projection compares just the code field. The pointer leads into a constant table, so it
    // stays valid.
    const Rule* found = std::ranges::find(rules, code, &Rule::code);
    return found == std::end(rules) ? nullptr : found;
}

// Stopped first: that frees the cover, which the popup's button may take again.
Outcome Stop() {
    SvConnectManager::Instance().StopConnection();
    return Outcome::Fatal;
}

}  // namespace

Outcome CheckError(int status, int code, int httpStatus) {
    // Comes before the tables, so code 0 shows nothing even with an HTTP status that has a rule.
    if (code == 0) return Outcome::None;
    const Rule* rule = Find(byCode, code);
    // A page without a game code reaches this as -99, which byCode doesn't list. With HTTP 503 it
    // then shows "error_api"; with 502 neither table matches, and the result is Unknown with
    // nothing shown.
    if (!rule) rule = Find(byHttpStatus, httpStatus);
    if (!rule) return Outcome::Unknown;

    const std::string text = LocalizationText::GetText(rule->key);
    // Status 200, HTTP status 400 and code 101 give "200-400-101 " and the text. Popups carry
    // these numbers, toasts the bare text.
    const std::string numbered = fmt::format("{}-{}-{} {}", status, httpStatus, code, text);
    switch (rule->show) {
        case Show::Nothing: break;
        case Show::Popup: SingleMgr::OpenPopup1Button({.message = numbered}); break;
        case Show::Toast: SingleMgr::OpenToast(text); break;
        case Show::Fatal:
            SingleMgr::OpenPopup1Button({.message = numbered, .yes = SingleMgr::GameFinishOnly});
            return Stop();
        case Show::Update: {
            // One text serves as both the title and the button.
            const std::string update = LocalizationText::GetText("all_update");
            SingleMgr::OpenPopup1Button(
                {.message = numbered, .yes = SingleMgr::GameUpdate, .title = update, .yesText = update},
                {.close = false});
            return Stop();
        }
        case Show::Banned: {
            const std::string logout = LocalizationText::GetText("all_logout");
            // Two ways out, logging out or quitting; neither leads back into the running game.
            SingleMgr::OpenPopup2Button({.message = numbered,
                                         .yes = SingleMgr::LogoutAuto,
                                         .no = SingleMgr::GameFinishOnly,
                                         .title = logout,
                                         .yesText = logout,
                                         .noText = LocalizationText::GetText("all_quitdo")});
            return Stop();
        }
    }
    // Reached by Nothing, Popup and Toast alike, so Told doesn't prove that something was shown
    // here.
    return Outcome::Told;
}

}  // namespace ServerErrors

/*
 * Turns an Exchange into an HTTP request and sorts the answer to one attempt into success or a
 * kind of Setback. The kind matters because MayHaveBeenDone derives from it whether the server may
 * already have acted. Neither method changes the Exchange, so the caller has to store the Setback
 * that Take returns.
 */
#include "session/net/exchange.h"

#include "core/global.h"
#include "core/localization_text.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "platform/device.h"
#include "session/session.h"
#include "store/families/goods.h"
#include "store/families/player.h"

namespace {

// A longer text is never parsed as an error, which spares large answers a second parse.
constexpr size_t LongestRefusal = 4096;

// Returns the error of the game server if the text is one. Some gateways send it with a successful HTTP
// status; the page of a proxy has no error code.
std::optional<ServerError> RefusalIn(const std::string& text, bool httpOk) {
    if (text.size() > LongestRefusal) return {};
    const auto error = Json::Read<ServerError>(text);
    // With HTTP 200, an error whose own status is 200 doesn't count, but one with 500 does. With a
    // failed HTTP status, any code except NONE counts.
    if (!error || error->code == eErrorCode::NONE || (httpOk && error->status < 400)) return {};
    return error;
}

Setback::Kind KindOf(int httpStatus) {
    constexpr int TooManyRequests = 429, BadGateway = 502, GatewayTimeout = 504;
    // A gateway may have passed the request on before it failed, so 502 and 504 count as Lost. A
    // redirect such as 302 (302 / 100 is 3) and 429 become Unreached; others, such as 404, become
    // Turned.
    if (httpStatus == BadGateway || httpStatus == GatewayTimeout) return Setback::Lost;
    const bool redirected = httpStatus / 100 == 3;
    return redirected || httpStatus == TooManyRequests ? Setback::Unreached : Setback::Turned;
}

}  // namespace

HttpRequest Exchange::Written() const {
    Device& device = Service<Device>::Get();
    HttpRequest request{.url = url, .post = IsPosted(method), .body = body};
    request.headers = {{"Content-Type", "application/json"},
                       {"User-Agent", device.Model() + " / " + device.System()},
                       {"OS-Type", "Google"},
                       {"Game-Version", std::to_string(Global::GameVersion)},
                       {"Device-ID", Global::Platform + device.Id()}};
    if (options.login) {
        // PlayData must be loaded if no server number is given; a number of 0 or more avoids
        // reading it.
        const int server = options.server < 0 ? DataHandler::PlayData->server : options.server;
        request.headers.emplace_back("Access-Token", Session::Instance().token);
        request.headers.emplace_back("server", std::to_string(server));
        request.headers.emplace_back("Language", LocalizationText::GetLanguage());
        request.headers.emplace_back("Start-ID", Session::Instance().start);
    }
    if (!id.empty()) request.headers.emplace_back("Request-ID", id);
    return request;
}

std::optional<Setback> Exchange::Take(const HttpAnswer& answer) const {
    if (!answer.arrived) {
        Log::Warning("{} can't be reached: {}", url, answer.error);
        return Setback{answer.sent ? Setback::Lost : Setback::Unreached, eErrorCode::INVALID_USER};
    }
    const std::string text(Text::Trim(answer.body));
    // Comes before the check of the HTTP status, which would turn a refusal sent with status 400
    // into Turned and lose its error code.
    if (const auto refusal = isFile ? std::nullopt : RefusalIn(text, answer.Ok()))
        return Setback{Setback::Refused, *refusal, answer.status};
    if (!answer.Ok()) return Setback{KindOf(answer.status), eErrorCode::UNKNOWN, answer.status};
    if (!isFile && (text.empty() || text == "null" || text == "{}"))
        return Setback{Setback::Empty, eErrorCode::DATA_ERROR};
    std::string problem;
    if (read(text, problem)) {
        // Bookings are read from the same text a second time. An answer without them is still a
        // success.
        if (method != Method::Get)
            if (const auto bookings = Json::Read<nBookings>(text)) DataHandler::TakeBookings(*bookings);
        return {};
    }
    Log::Warning("The answer of {} can't be read: {}", url, problem);
    return Setback{Setback::Unreadable, eErrorCode::PARSE_ERROR};
}

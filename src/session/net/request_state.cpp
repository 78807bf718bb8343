#include "session/net/request_state.h"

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

constexpr size_t MaxErrorLength = 4096;

// Returns the error of the game server if the text is one. Some gateways send it with a successful HTTP
// status; the page of a proxy has no error code.
std::optional<ServerError> ParseServerError(const std::string& text, bool httpOk) {
    if (text.size() > MaxErrorLength) return {};
    const auto error = Json::Read<ServerError>(text);
    if (!error || error->code == eErrorCode::NONE || (httpOk && error->status < 400)) return {};
    return error;
}

RequestFailure::Kind KindOf(int httpStatus) {
    constexpr int TooManyRequests = 429, InternalError = 500, Unavailable = 503;
    // These two have messages of their own. The others come from proxies, such as 502 and 524.
    if (httpStatus > InternalError && httpStatus != Unavailable) return RequestFailure::ConnectionLost;
    const bool redirected = httpStatus / 100 == 3;
    return redirected || httpStatus == TooManyRequests ? RequestFailure::Unreachable
                                                       : RequestFailure::GatewayError;
}

}  // namespace

HttpRequest RequestState::MakeHttpRequest() const {
    Device& device = Service<Device>::Get();
    HttpRequest request{.url = url, .post = IsPosted(method), .body = body};
    // A server without a ledger would carry out a repeated request again.
    request.sendOnce = IsDoneOnce(method) && !DataHandler::inventory.ledger;
    request.headers = {{"Content-Type", "application/json"},
                       {"User-Agent", device.Model() + " / " + device.OperatingSystem()},
                       {"OS-Type", "Google"},
                       {"Game-Version", std::to_string(Global::GameVersion)},
                       {"Device-ID", Global::Platform + device.InstallationId()}};
    if (options.needsSignIn) {
        const int server = options.serverNumber == RequestOptions::PlayersServer
                               ? DataHandler::PlayData->server
                               : options.serverNumber;
        request.headers.emplace_back("Access-Token", Session::Instance().token);
        request.headers.emplace_back("server", std::to_string(server));
        request.headers.emplace_back("Language", LocalizationText::GetLanguage());
        request.headers.emplace_back("Start-ID", Session::Instance().startId);
    }
    if (!id.empty()) request.headers.emplace_back("Request-ID", id);
    return request;
}

std::optional<RequestFailure> RequestState::HandleAnswer(const HttpAnswer& answer) const {
    if (!answer.arrived) {
        Log::Warning("{} can't be reached: {}", url, answer.error);
        return RequestFailure{answer.sent ? RequestFailure::ConnectionLost : RequestFailure::Unreachable,
                              eErrorCode::INVALID_USER};  // This code also means a missing connection.
    }
    const std::string text(Text::Trim(answer.body));
    if (const auto refusal = isFile ? std::nullopt : ParseServerError(text, answer.IsOk()))
        return RequestFailure{RequestFailure::Refused, *refusal, answer.status};
    if (!answer.IsOk()) return RequestFailure{KindOf(answer.status), eErrorCode::UNKNOWN, answer.status};
    // A server with a ledger always has something to tell.
    if (!isFile && (text.empty() || text == "null" || (text == "{}" && DataHandler::inventory.ledger)))
        return RequestFailure{RequestFailure::EmptyAnswer, eErrorCode::DATA_ERROR};
    std::string problem;
    if (parse(text, problem)) {
        if (method != Method::Get)
            if (const auto changes = Json::Read<nGoodsChanges>(text))
                DataHandler::ApplyGoodsChanges(*changes);
        return {};
    }
    Log::Warning("The answer of {} can't be read: {}", url, problem);
    return RequestFailure{RequestFailure::InvalidAnswer, eErrorCode::PARSE_ERROR};
}

/*
 * Wraps each message in a shared Course and drives it through the coroutine Run, which waits its
 * turn, sends the request with a Transfer and judges what comes back. An answer with an error
 * status goes to Refusal and then Explain, a good one to Take, which hands the text to the
 * message's reader. The verdict lands in the Course's error, and that alone decides between the
 * failed and the succeeded callback. All courses share the network freeze, the stop flag and the
 * count of running saves, so one request's state can hold up the others.
 */
#include "app/net/server_client.h"

#include <utility>

#include "app/net/server_errors.h"
#include "app/net/transfer.h"
#include "app/net/url_api.h"
#include "app/session/session.h"
#include "core/format_string.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "data/store/player.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "platform/device.h"
#include "ui/kit/input_cover.h"
#include "ui/popups/message_popup.h"

namespace {

// Real time: whoever holds game time still may wait for an answer.
constexpr double networkPoll = 0.2, placePoll = 0.5;
// Spent before an attempt numbered above 0, and once more after a missing sign-in or an
// unreachable server, so those retries are at least 10 seconds apart.
constexpr double restSeconds = 5;

void Tell(const char* key) {
    MessagePopup::Open({.message = LocalizationText::GetText(key)});
}

bool SignedIn() {
    const Session& user = Session::Instance();
    return user.state == Session::State::SignedIn && !user.token.empty();
}

HttpRequest Written(const ServerClient::Message& message) {
    const RequestOptions& options = message.options;
    HttpRequest request;
    request.url = message.url;
    request.post = message.post;
    request.body = message.body;
    request.headers = {{"Content-Type", "application/json"},
                       {"User-Agent", Service<Device>::Get().Model()},
                       {"OS-Type", "Google"},
                       {"Game-Version", std::to_string(Global::GameVersion)},
                       {"Device-ID", Global::Platform + Service<Device>::Get().Id()}};
    // A plain file has no reader and so never carries the player's token, even if its options ask
    // for a login.
    if (options.login && message.read) {
        const int server = options.server < 0 ? DataHandler::PlayData->server : options.server;
        request.headers.emplace_back("Access-Token", Session::Instance().token);
        request.headers.emplace_back("server", std::to_string(server));
        request.headers.emplace_back("Language", LocalizationText::GetLanguage());
    }
    return request;
}

}  // namespace

// One request on its way.
struct ServerClient::Course {
    Message message;
    std::function<void(const std::string& text)> succeeded;
    Failed failed;
    // Held as long as the course lives, and so through the callback as well.
    InputCover::Held cover;

    HttpAnswer answer;
    std::string text;
    ServerError error;
    bool renewed = false;  // the token ran out and was asked for anew
};

// The one place that save requests have.
class ServerClient::SavePlace {
public:
    // Frees the place however Run ends; a request that never took one holds null and changes
    // nothing.
    ~SavePlace() {
        if (saving_) --*saving_;
    }
    void Take(int& saving) {
        saving_ = &saving;
        ++saving;
    }

private:
    int* saving_ = nullptr;
};

ServerClient::ServerClient() {
    instance = this;
}

ServerClient::~ServerClient() {
    // The routines go first, while saving_ still exists: a SavePlace in one of them points to it.
    StopAllRoutines();
    if (instance == this) instance = nullptr;
}

ServerClient& ServerClient::Instance() {
    // The constructor sets instance, so the pointer is valid as soon as Add returns.
    if (!instance) World::Persistent()->AddChild("ServerClient")->Add<ServerClient>();
    return *instance;
}

bool ServerClient::IsNull() {
    return instance == nullptr;
}
bool ServerClient::Stopped() {
    return instance && instance->stopConnect_;
}
int ServerClient::DataSavingCount() {
    return instance ? instance->saving_ : 0;
}

void ServerClient::RequestText(std::string url, std::function<void(const std::string&)> succeeded,
                               Failed failed, RequestOptions options) {
    // The empty reader at the end of the message marks a plain file: Take then accepts any text,
    // and Refusal looks for no game code in it.
    options.login = options.saving = false;
    Send({std::move(url), false, {}, options, {}}, std::move(succeeded), std::move(failed));
}

void ServerClient::Send(Message message, std::function<void(const std::string& text)> succeeded,
                        Failed failed) {
    if (stopConnect_) return;
    Log::Debug("{} {}", message.post ? "POST" : "GET", message.url);
    auto course = std::make_shared<Course>();
    // Options are read here, before the message is moved into the course.
    if (message.options.cover) course->cover = InputCover::Take();
    course->message = std::move(message);
    course->succeeded = std::move(succeeded);
    course->failed = std::move(failed);
    Run(std::move(course));
}

Routine ServerClient::Run(std::shared_ptr<Course> course) {
    const RequestOptions options = course->message.options;
    ServerError& error = course->error;
    co_await NextFrame();

    SavePlace place;
    // Nothing suspends between the end of this wait and Take, so two waiting saves can't both see
    // a free place. The place is kept across all attempts and the callback.
    if (options.saving) {
        while (saving_ > 0) co_await RealSeconds(placePoll);
        place.Take(saving_);
    }
    // Opens the message if the network is gone. The loop below also waits on frozen_, so a
    // returned network isn't enough while the freeze is held: a new check has to release it.
    CheckNetwork();
    while (frozen_ || !Online()) co_await RealSeconds(networkPoll);

    // With retries = 2 the attempts are 0, 1 and 2; only the last one tells the player of a
    // failure that would otherwise be tried again.
    for (int attempt = 0; attempt <= options.retries; ++attempt) {
        const bool last = attempt == options.retries;
        if (attempt > 0) co_await RealSeconds(restSeconds);
        while (options.login && Session::Instance().state == Session::State::Renewing)
            co_await RealSeconds(networkPoll);
        // Checked anew on each attempt, since the sign-in may be lost while resting. With no
        // retries the request fails here without asking for a new token.
        if (options.login && !SignedIn()) {
            error = eErrorCode::INVALID_USER;
            if (last) {
                Tell("error_user");
                break;
            }
            Session::Instance().RenewToken();
            co_await RealSeconds(restSeconds);
            continue;
        }

        const Transfer transfer(Written(course->message));
        while (!transfer.Arrived()) co_await NextFrame();
        const HttpAnswer& answer = course->answer = transfer.Answer();
        if (!answer.arrived) {
            Log::Warning("{} can't be reached: {}", course->message.url, answer.error);
            error = eErrorCode::INVALID_USER;
            if (last) {
                Tell("error_unstablenetwork");
                break;
            }
            co_await RealSeconds(restSeconds);
            continue;
        }
        course->text = Text::Trim(answer.body);
        if (!answer.Ok()) {
            // Stored before Explain, which reads the error from the course. Apart from one expired
            // token, a refusal isn't tried again, whatever retries says.
            error = Refusal(*course);
            // Nobody has to sign in again because a token ran out.
            if (error.code == eErrorCode::EXPIRED_ACCESS_TOKEN && !course->renewed) {
                course->renewed = true;
                Session::Instance().RenewToken();
                // Cancels the loop's increment, so the renewal costs no attempt: 0 becomes -1 and
                // then 0 again, which also skips the rest. The renewed flag keeps this from going
                // round forever.
                --attempt;
                co_await NextFrame();
                continue;
            }
            if (course->message.read && !Explain(*course)) co_return;
            break;
        }
        // Overwrites the error of an earlier attempt, so a late success counts as one.
        error = Take(*course, last);
        if (error.code == eErrorCode::NONE) break;
    }

    if (error.code != eErrorCode::NONE) {
        FormatString::PrintLogWarning(fmt::format("{} ERROR {}: {}", course->message.url,
                                                  static_cast<int>(error.code),
                                                  course->text.empty() ? "empty result" : course->text));
        if (course->failed) course->failed(error);
    } else if (course->succeeded) {
        course->succeeded(course->text);
    }
}

// An error answer is a failure, whatever its text says: a proxy's page knows nothing of the game's codes.
ServerError ServerClient::Refusal(const Course& course) {
    const ServerError unknown(eErrorCode::UNKNOWN, "Unkonwn Error.");
    if (!course.message.read) return unknown;
    // A body that can't be read, or that claims NONE, becomes UNKNOWN; otherwise Run would take
    // the refused request for a success.
    const auto told = Json::Read<ServerError>(course.text);
    return told && told->code != eErrorCode::NONE ? *told : unknown;
}

// False: the client is stopped and nobody is called.
bool ServerClient::Explain(const Course& course) {
    const ServerError& error = course.error;
    if (error.code == eErrorCode::EXPIRED_ACCESS_TOKEN) Tell("error_token");
    return ServerErrors::CheckError(error.status, error.code, course.answer.status) !=
           ServerErrors::Outcome::Fatal;
}

ServerError ServerClient::Take(Course& course, bool last) {
    // No reader means a plain file, for which even an empty text is a success.
    if (!course.message.read) return {};
    if (course.text.empty() || course.text == "null") {
        if (last) Tell("error_emptydata");
        return eErrorCode::DATA_ERROR;
    }
    std::string problem;
    if (course.message.read(course.text, problem)) return {};
    Log::Warning("The answer of {} can't be read: {}", course.message.url, problem);
    if (last) Tell("error_json");
    return eErrorCode::PARSE_ERROR;
}

// Only a server on this very machine is reached without https.
bool ServerClient::Online() {
    return Service<Device>::Get().Online(UrlApi::apiAddress.starts_with("http:"));
}

void ServerClient::CheckNetwork() {
    if (Online()) {
        frozen_.Release();
        InputCover::SetAside(false);
        return;
    }
    Log::Warning("There is no network");
    const bool shown = NetworkPopup::Open({.message = LocalizationText::GetText(Global::CheckNetworkKey),
                                           .yes = [] { Instance().CheckNetwork(); }});
    // Who can't tap on the message must not wait for it.
    if (!shown || frozen_) return;
    // One freeze serves all waiting requests; the return above keeps a second check from taking it
    // again. The cover is set aside so that the message can be tapped, and put back once the
    // network is found.
    frozen_ = Time::Freeze::Hold();
    InputCover::SetAside(true);
}

void ServerClient::StopConnection() {
    // Set first, so a Send from here on returns at once and calls neither callback.
    stopConnect_ = true;
    frozen_.Release();
    StopAllRoutines();
    InputCover::Reset();
}

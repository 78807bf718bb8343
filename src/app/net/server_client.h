#pragma once

#include <functional>
#include <memory>
#include <string>

#include "data/records/server_error.h"
#include "engine/base/json.h"
#include "engine/scene/component.h"
#include "engine/scene/world.h"

struct RequestOptions {
    bool cover = true;  // hold the input cover until the answer is handled
    int retries = 0;
    bool saving = false;  // such requests run one at a time
    bool login = true;    // needs the signed-in player
    int server = -1;      // -1: the player's own
};

// The one client of the game server and the content bucket. It waits for the network, for a sign-in and for
// its turn, tries again, tells the player what went wrong, and then calls exactly one of the two callbacks;
// once it was stopped, none. Screens use Request, which stands on it.
class ServerClient : public Component {
public:
    static ServerClient& Instance();  // made when it is first asked for
    static bool IsNull();

    using Failed = std::function<void(const ServerError&)>;

    template <Record Answer, Record Body>
    void RequestPost(std::string url, const Body& body, std::function<void(Answer)> succeeded, Failed failed,
                     RequestOptions options = {}) {
        Send<Answer>({std::move(url), true, Json::Write(body), options}, std::move(succeeded),
                     std::move(failed));
    }
    template <Record Answer>
    void RequestGet(std::string url, std::function<void(Answer)> succeeded, Failed failed,
                    RequestOptions options = {}) {
        Send<Answer>({std::move(url), false, {}, options}, std::move(succeeded), std::move(failed));
    }
    // The text of a file; neither signed in nor explained to the player beyond a missing connection.
    void RequestText(std::string url, std::function<void(const std::string&)> succeeded, Failed failed,
                     RequestOptions options = {});

    // Takes an answer's text in; false, and the cause, where it can't be read.
    using Read = std::function<bool(const std::string& text, std::string& error)>;
    template <Record Answer>
    static Read Reader(std::shared_ptr<Answer> answer) {
        return [answer = std::move(answer)](const std::string& text, std::string& error) {
            *answer = Answer();  // an earlier attempt may have filled half of it
            return Json::Read(text, FieldsOf<Answer>(), answer.get(), &error);
        };
    }

    // What all of them come to.
    struct Message {
        std::string url;
        bool post = false;
        std::string body;
        RequestOptions options;
        Read read;  // none: a plain file
    };
    void Send(Message message, std::function<void(const std::string& text)> succeeded, Failed failed);

    static bool Online();
    // Without a network game time stands until the player has tapped on the message with the network back.
    void CheckNetwork();

    void StopConnection();  // for good: the player can only quit
    static bool Stopped();
    static int DataSavingCount();  // save requests that hold the one place

    ServerClient();
    ~ServerClient() override;

private:
    struct Course;
    class SavePlace;

    template <Record Answer>
    void Send(Message message, std::function<void(Answer)> succeeded, Failed failed) {
        auto answer = std::make_shared<Answer>();
        message.read = Reader(answer);
        Send(
            std::move(message),
            [answer, succeeded = std::move(succeeded)](const std::string&) {
                if (succeeded) succeeded(std::move(*answer));
            },
            std::move(failed));
    }

    Routine Run(std::shared_ptr<Course> course);
    static ServerError Refusal(const Course& course);
    static bool Explain(const Course& course);
    static ServerError Take(Course& course, bool last);

    static inline ServerClient* instance = nullptr;
    bool stopConnect_ = false;
    int saving_ = 0;
    Time::Freeze frozen_;
};

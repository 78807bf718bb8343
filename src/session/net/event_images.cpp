#include "session/net/event_images.h"

#include "core/localization_text.h"
#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/save_store.h"
#include "engine/base/text.h"
#include "session/net/addresses.h"
#include "session/net/server_client.h"
#include "session/net/transfer.h"
#include "session/quit.h"
#include "ui/popups/message_popup.h"

namespace {

constexpr double NetworkPoll = 0.2, ListPoll = 0.5;

std::string VersionKey(const std::string& name) {
    return "evimg_" + name;
}

// Returns whether a name from the server stays inside the cache folder.
bool IsPlainName(const std::string& name) {
    return Files::IsInside(name) && name.find_first_of("/\\") == std::string::npos;
}

void GiveUp() {
    MessagePopup::Open({.message = LocalizationText::GetText("error_noconnection"), .yes = Quit::Now});
}

}  // namespace

void EventImages::Update(bool force) {
    if (ServerClient::Stopped() || (updating_ && !force)) return;
    Files::MakeFolder(folder);
    LoadList();
}

Routine EventImages::LoadList() {
    updating_ = true;
    ServerClient::Instance().CheckNetwork();
    while (!ServerClient::Online()) co_await RealSeconds(NetworkPoll);
    const Transfer transfer({.url = Addresses::OfFile(Addresses::ImageListFile)});
    while (!transfer.Arrived()) co_await NextFrame();
    const HttpAnswer& answer = transfer.Answer();
    if (!answer.arrived) {
        Log::Warning("The list of event pictures can't be reached: {}", answer.error);
        MessagePopup::Open({.message = LocalizationText::GetText("error_unstablenetwork")});
        co_return;
    }
    const std::string_view text = Text::Trim(answer.body);
    if (text.empty()) {
        GiveUp();
        co_return;
    }
    std::string error;
    const auto list = Json::Read<dImageList>(text, &error);
    if (!list || !answer.Ok()) {
        Log::Warning("The list of event pictures can't be read: {}", error);
        GiveUp();
        co_return;
    }
    for (const dImageInfo& info : list->items) list_[info.Name] = info;
    updating_ = false;
}

void EventImages::Ask(const std::string& name, std::function<void(const SpriteRef&)> done) {
    if (ServerClient::Stopped() || !IsPlainName(name)) return;
    if (!IsCurrent(name)) LoadImage(name, done);
    Show(name, done, false);
}

bool EventImages::IsCurrent(const std::string& name) const {
    const auto found = list_.find(name);
    return !updating_ && found != list_.end() &&
           Saves().Load(VersionKey(name), "") == found->second.HashVersion &&
           Files::Exists(folder + "/" + name);
}

void EventImages::Show(const std::string& name, const std::function<void(const SpriteRef&)>& done,
                       bool reload) {
    SpriteRef& image = images_[name];
    std::string file;
    if ((reload || !image) && Files::Read(folder + "/" + name, file))
        if (SpriteRef decoded = Pictures::Decode(file)) image = std::move(decoded);
    if (image && done) done(image);
}

Routine EventImages::LoadImage(std::string name, std::function<void(const SpriteRef&)> done) {
    while (updating_ && list_.empty()) co_await RealSeconds(ListPoll);
    const auto found = list_.find(name);
    if (found == list_.end()) co_return;
    const std::string version = found->second.HashVersion;
    ServerClient::Instance().CheckNetwork();
    while (!ServerClient::Online()) co_await RealSeconds(NetworkPoll);
    const Transfer transfer({.url = Addresses::OfFile(Text::Format(Addresses::EventImageFile, name))});
    while (!transfer.Arrived()) co_await NextFrame();
    const HttpAnswer& answer = transfer.Answer();
    if (!answer.Ok()) {
        Log::Warning("The event picture \"{}\" didn't come: {} {}", name, answer.status, answer.error);
        co_return;
    }
    if (!Files::Write(folder + "/" + name, answer.body)) co_return;
    Saves().Save(VersionKey(name), version);
    Show(name, done, true);
}

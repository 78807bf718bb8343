/*
 * Keeps event pictures in memory and in a cache folder, and downloads those whose version differs
 * from the server's list. Update fetches the list; RequestImage shows what is cached and, unless
 * that is current, starts a download that calls back once more. Update has to be called first:
 * without a list, or a fetch of one under way, no download starts.
 */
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

constexpr double NetworkPollSeconds = 0.2, ListPollSeconds = 0.5;

std::string VersionKey(const std::string& name) {
    return "evimg_" + name;
}

// Returns whether a name from the server stays inside the cache folder.
bool IsPlainName(const std::string& name) {
    // The name becomes part of a path and of a URL, so even "a/b.png" is refused.
    return Files::IsSafeName(name) && name.find_first_of("/\\") == std::string::npos;
}

void ShowConnectionError() {
    MessagePopup::Open({.message = LocalizationText::GetText("error_noconnection"), .yes = Quit::Now});
}

}  // namespace

void EventImages::Update(bool force) {
    if (ServerClient::IsStopped() || (waitingForList_ && !force)) return;
    Files::MakeFolder(folder);
    LoadList();
}

Routine EventImages::LoadList() {
    // Stays true on the early returns below. Until a list arrives, IsCurrent accepts no cached
    // picture.
    waitingForList_ = true;
    ServerClient::Instance().CheckNetwork();
    while (!ServerClient::IsOnline()) co_await RealSeconds(NetworkPollSeconds);
    const Transfer transfer({.url = Addresses::FileUrl(Addresses::ImageListFile)});
    while (!transfer.IsDone()) co_await NextFrame();
    const HttpAnswer& answer = transfer.Answer();
    if (!answer.arrived) {
        Log::Warning("The list of event pictures can't be reached: {}", answer.error);
        MessagePopup::Open({.message = LocalizationText::GetText("error_unstablenetwork")});
        co_return;
    }
    const std::string_view text = Text::Trim(answer.body);
    if (text.empty()) {
        ShowConnectionError();
        co_return;
    }
    std::string error;
    const auto list = Json::Read<dImageList>(text, &error);
    if (!list || !answer.IsOk()) {
        Log::Warning("The list of event pictures can't be read: {}", error);
        ShowConnectionError();
        co_return;
    }
    // Merges by name: a new entry replaces the old one, and names missing from the new list stay.
    for (const dImageInfo& info : list->items) list_[info.Name] = info;
    waitingForList_ = false;
}

void EventImages::RequestImage(const std::string& name, std::function<void(const SpriteRef&)> onLoaded) {
    if (ServerClient::IsStopped() || !IsPlainName(name)) return;
    if (!IsCurrent(name)) LoadImage(name, onLoaded);
    // Runs even if a download has begun, so an outdated picture shows until the new one arrives.
    ShowCached(name, onLoaded, false);
}

bool EventImages::IsCurrent(const std::string& name) const {
    const auto found = list_.find(name);
    return !waitingForList_ && found != list_.end() &&
           Saves().Load(VersionKey(name), "") == found->second.HashVersion &&
           Files::Exists(folder + "/" + name);
}

void EventImages::ShowCached(const std::string& name, const std::function<void(const SpriteRef&)>& onLoaded,
                             bool reload) {
    SpriteRef& image = images_[name];
    std::string file;
    // Reads the file only if no picture is in memory or a download has replaced the file. If
    // reading or decoding fails, an earlier picture stays and is passed on.
    if ((reload || !image) && Files::Read(folder + "/" + name, file))
        if (SpriteRef decoded = Pictures::Decode(file)) image = std::move(decoded);
    if (image && onLoaded) onLoaded(image);
}

// Takes copies, because the routine goes on after the caller's references may be gone.
Routine EventImages::LoadImage(std::string name, std::function<void(const SpriteRef&)> onLoaded) {
    while (waitingForList_ && list_.empty()) co_await RealSeconds(ListPollSeconds);
    const auto found = list_.find(name);
    if (found == list_.end()) co_return;
    // Copied before the waits, as a newer list may change the entry meanwhile. The older version
    // is then stored, and the next request downloads again.
    const std::string version = found->second.HashVersion;
    ServerClient::Instance().CheckNetwork();
    while (!ServerClient::IsOnline()) co_await RealSeconds(NetworkPollSeconds);
    const Transfer transfer({.url = Addresses::FileUrl(Text::Format(Addresses::EventImageFile, name))});
    while (!transfer.IsDone()) co_await NextFrame();
    const HttpAnswer& answer = transfer.Answer();
    if (!answer.IsOk()) {
        Log::Warning("The event picture \"{}\" can't be downloaded: {} {}", name, answer.status,
                     answer.error);
        co_return;
    }
    // The version is stored only after the file. Otherwise a failed write would leave an old
    // picture marked as current.
    if (!Files::Write(folder + "/" + name, answer.body)) co_return;
    Saves().Save(VersionKey(name), version);
    ShowCached(name, onLoaded, true);
}

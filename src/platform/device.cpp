/*
 * Answers questions about the device through SDL and the system's own calls. Each answer is read
 * afresh, except the installation's id, which is made once and then kept in the save store.
 */
#include "platform/device.h"

#include <SDL.h>
#include <fmt/format.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/save_store.h"
#include "engine/input/clipboard.h"

namespace {

constexpr const char* File = "device";
constexpr const char* IdKey = "id";

class LocalDevice : public Device {
public:
    std::string InstallationId() override {
        std::string id = Saves().Load(IdKey, "", File);
        // An empty id means that none has been saved yet. It is saved at once, so later calls
        // return the same one.
        if (id.empty()) {
            id = MakeUniqueId();
            Saves().Save(IdKey, id, File);
        }
        return id;
    }

    std::string Model() override { return SDL_GetPlatform(); }

    std::string OperatingSystem() override {
        // Zeroed, so that the names are empty strings if `uname` fails.
        utsname system{};
        uname(&system);
        return fmt::format("{} {}", system.sysname, system.release);
    }

    std::string Language() override {
        std::string language = "en";
        // Uses the first entry, which is the most preferred. "de" with "AT" gives "de_AT", "de"
        // alone stays "de", and without a list the result is "en".
        if (SDL_Locale* locales = SDL_GetPreferredLocales()) {
            if (locales->language) language = locales->language;
            if (locales->language && locales->country) language.append("_").append(locales->country);
            SDL_free(locales);
        }
        return language;
    }

    bool IsOnline(bool acceptsLoopback) override {
        ifaddrs* interfaces = nullptr;
        // If the interfaces can't be listed, the device counts as online, so this failure alone
        // doesn't block the player.
        if (getifaddrs(&interfaces) != 0) return true;
        bool online = false;
        // One running interface with an address is enough. This doesn't prove that a server can be
        // reached.
        for (const ifaddrs* entry = interfaces; entry && !online; entry = entry->ifa_next)
            online = entry->ifa_addr && (entry->ifa_flags & IFF_UP) && (entry->ifa_flags & IFF_RUNNING) &&
                     (acceptsLoopback || !(entry->ifa_flags & IFF_LOOPBACK));
        freeifaddrs(interfaces);
        return online;
    }

    std::optional<float> BatteryLevel() override {
        int percent = -1;
        SDL_GetPowerInfo(nullptr, &percent);
        // SDL leaves -1 if it can't tell the level. An empty battery gives 0, which differs from
        // no value.
        if (percent < 0) return {};
        return float(percent) / 100;
    }

    void OpenWebPage(std::string_view address) override {
        // The address must start with one of these prefixes in lower case; others are logged and
        // not opened.
        if (!address.starts_with("https://") && !address.starts_with("http://")) {
            Log::Warning("\"{}\" is no web page", address);
        } else if (SDL_OpenURL(std::string(address).c_str()) != 0) {
            Log::Warning("The browser doesn't open: {}", SDL_GetError());
        }
    }

    void CopyToClipboard(std::string_view text) override { Clipboard::Copy(std::string(text)); }
};

}  // namespace

std::unique_ptr<Device> Device::MakeLocal() {
    return std::make_unique<LocalDevice>();
}

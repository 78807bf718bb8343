#include "session/page_link.h"

#include <algorithm>

#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "platform/device.h"
#include "session/net/addresses.h"
#include "ui/kit/input_cover.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(PageLink)

namespace {

// Touches are ignored until the browser appears. A second tap would open the page again.
constexpr double BrowserStartSeconds = 2;

// Returns an empty text if the page doesn't exist.
std::string AddressOf(const std::string& key) {
    const std::string text = LocalizationText::GetText(key);
    if (text == "-" || text == key) return {};
    return text.starts_with("http") ? text : Addresses::FileUrl(text);
}

}  // namespace

void PageLink::Bind(Binder& bind) {
    bind.Value("pages", pages_);
    bind.On("OpenPage", this, &PageLink::OpenPage);
    UpdateVisibility();
}

void PageLink::UpdateVisibility() {
    object->SetActive(
        std::ranges::any_of(pages_, [](const std::string& page) { return !AddressOf(page).empty(); }));
}

Routine PageLink::OpenPage(std::string key) {
    if (InputCover::IsOn()) co_return;
    const Hold cover = InputCover::Show();
    ButtonSound::Play();
    Service<Device>::Get().OpenWebPage(AddressOf(key));
    co_await RealSeconds(BrowserStartSeconds);
}

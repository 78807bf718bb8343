/*
 * Shows and hides the popups by switching their objects on and off. The objects' active state is
 * the only record of which one is open, and Code reads it from there.
 */
#include "settings/inner_popups.h"

#include "data/records/common_records.h"
#include "engine/scene/object.h"
#include "engine/ui/binder.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"

namespace {

// The rows must follow the order of InnerPopups::Popup: Open(NewName) uses index 2, which is
// namePopup.
constexpr struct {
    const char* name;
    int code;
} PopupTable[] = {{"helpPopup", 200412}, {"languagePopup", 200411}, {"namePopup", 200410}};

}  // namespace

void InnerPopups::Bind(Binder& bind) {
    for (size_t i = 0; i < popups_.size(); ++i) bind.Part(PopupTable[i].name, popups_[i]);
    bind.On("ClosePopup", this, &InnerPopups::Close);
}

// Doesn't hide another popup first, so callers open one only while none is open.
void InnerPopups::Open(Popup popup) {
    ButtonSound::Play();
    popups_[popup]->SetActive(true);
    ViewChanges::Add();
}

void InnerPopups::Close() {
    ButtonSound::Play();
    Hide();
    ViewChanges::Add();
}

void InnerPopups::Hide() {
    for (Object* popup : popups_) popup->SetActive(false);
}

int InnerPopups::Code() const {
    for (size_t i = 0; i < popups_.size(); ++i)
        if (popups_[i]->IsActiveSelf()) return PopupTable[i].code;
    return 0;
}

#include "settings/inner_popups.h"

#include "data/records/shapes.h"
#include "engine/scene/object.h"
#include "engine/ui/binder.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"

namespace {

constexpr struct {
    const char* name;
    int code;
} Windows[] = {{"helpPopup", 200412}, {"languagePopup", 200411}, {"namePopup", 200410}};

}  // namespace

void InnerPopups::Bind(Binder& bind) {
    for (size_t n = 0; n < popups_.size(); ++n) bind.Part(Windows[n].name, popups_[n]);
    bind.On("ClosePopup", this, &InnerPopups::Close);
}

void InnerPopups::Open(Popup popup) {
    ButtonSound::Play();
    popups_[popup]->SetActive(true);
    ViewChanges::Note();
}

void InnerPopups::Close() {
    ButtonSound::Play();
    Hide();
    ViewChanges::Note();
}

void InnerPopups::Hide() {
    for (Object* popup : popups_) popup->SetActive(false);
}

int InnerPopups::Code() const {
    for (size_t n = 0; n < popups_.size(); ++n)
        if (popups_[n]->ActiveSelf()) return Windows[n].code;
    return 0;
}

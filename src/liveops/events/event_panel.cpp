#include "liveops/events/event_panel.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "ui/kit/part_of.h"
#include "ui/plan/plan_screen.h"

void EventPanel::Bind(Binder& bind) {
    bind.Part(pagePath_, page_);
}

void EventPanel::Enter(eMoveType) {
    page_->SetActive(true);
}

void EventPanel::Leave() {
    page_->SetActive(false);
    for (const auto& [image, key] : pictures_) {
        image->SetSprite(SpriteRef());
        image->SetEnabled(false);
    }
    pictures_.clear();
}

Hold EventPanel::FreezeAmountsExcept(int coinType) const {
    return PartOf<::Amounts>(PartOf(*screen_.object, "head"), "amounts").FreezeAllBut(coinType);
}

void EventPanel::ShowPicture(Image* image, const std::string& key) {
    pictures_[image] = key;
    image->SetEnabled(image->GetSprite() != nullptr);
    Pictures::LoadPictureAsync(key, [this, alive = Ref<Image>(image), key](const SpriteRef& picture) {
        if (!alive) return;
        const auto requested = pictures_.find(alive.Get());
        if (requested == pictures_.end() || requested->second != key) return;
        alive->SetSprite(picture);
        alive->SetEnabled(picture != nullptr);
    });
}

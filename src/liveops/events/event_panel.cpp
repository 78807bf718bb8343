/*
 * Shows and hides an event's page and loads its pictures in the background. `pictures_` holds the
 * key that each image last asked for, and Leave empties it, so a picture that arrives afterwards
 * is dropped.
 */
#include "liveops/events/event_panel.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"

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

void EventPanel::ShowPicture(Image* image, const std::string& key) {
    pictures_[image] = key;
    // An image without a sprite stays hidden until its picture arrives.
    image->SetEnabled(image->GetSprite() != nullptr);
    Pictures::LoadPictureAsync(key, [this, alive = Ref<Image>(image), key](const SpriteRef& picture) {
        if (!alive) return;
        const auto requested = pictures_.find(alive.Get());
        // If the image asked for A and then for B, a late A is ignored.
        if (requested == pictures_.end() || requested->second != key) return;
        alive->SetSprite(picture);
        alive->SetEnabled(picture != nullptr);
    });
}

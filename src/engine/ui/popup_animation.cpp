#include "engine/ui/popup_animation.h"

#include "engine/draw/banded_texture.h"
#include "engine/ui/graphics.h"

namespace {

// Uploads the popup's frame at once. Otherwise its texts could appear some frames earlier.
void UploadPictures(const Object& popup) {
    for (int i = 0; i < popup.ChildCount(); ++i) {
        const auto* image = popup.Child(i)->Get<Image>();
        if (!image || !image->GetSprite()) continue;
        while (!BandedTexture::ContinueUpload(*image->GetSprite()->texture)) {
        }
    }
}

}  // namespace

void PopupAnimation::Shown() {
    UploadPictures(*object);
    tween_ = Tween::Scale(object, {1, 1}, 0.18f).StartFrom(0.88f).SetEase(Ease::OutBack).UseRealTime();
}

void PopupAnimation::Hidden() {
    tween_.Kill();
    object->SetScale(1);
}

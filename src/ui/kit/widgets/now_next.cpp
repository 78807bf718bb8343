#include "ui/kit/widgets/now_next.h"

#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(NowNext)

void NowNext::Bind(Binder& bind) {
    bind.Part("now", now_);
    bind.Part("nextText", next_);
    bind.Part("arrow", arrow_);
}

// A step that is too small to read isn't promised.
void NowNext::Set(std::string now, std::string next) {
    if (next == now) next.clear();
    arrow_->SetActive(!now.empty() && !next.empty());
    now_->SetText(std::move(now));
    next_->SetText(std::move(next));
}

void NowNext::Jump() {
    Tween::KillAll(now_->object);
    Tween::Scale(now_->object, {1, 1}, 0.2f).From(1.3f).OnRealTime();
}

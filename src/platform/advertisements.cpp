#include "platform/advertisements.h"

#include <cmath>

#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

// What stands in for a film: a card with a countdown, which closes by itself or is skipped.
class AdCard : public Component {
public:
    Advertisements::Listener listener;

    void Bind(Binder& bind) override {
        bind.Part("bar", bar_);
        bind.Part("bar/label", secondsLeft_);
        bind.On("Skip", this, &AdCard::Close);
    }

    Routine Play() {
        constexpr float Length = 5;
        Tell(AdEvent::Opened);
        Tell(AdEvent::Impression);
        for (float shown = 0; shown < Length; shown += Time::Unscaled()) {
            bar_->Set(shown / Length);
            secondsLeft_->SetText(std::to_string(int(std::ceil(Length - shown))));
            co_await NextFrame();
        }
        Tell(AdEvent::Rewarded);
        Close();
    }

    void Close() {
        StopAllRoutines();
        object->Destroy();
        Tell(AdEvent::Closed);
    }

private:
    void Tell(AdEvent::Kind kind) {
        listener(
            {.kind = kind, .network = "local", .mediator = "local", .unit = "card", .format = "rewarded"});
    }

    Slider* bar_ = nullptr;
    Label* secondsLeft_ = nullptr;
};

REGISTER_COMPONENT(AdCard)

namespace {

class LocalAdvertisements : public Advertisements {
public:
    void Load() override {}
    bool Available() override { return !card_; }

    void Show(Listener listener) override {
        Object* made = ScreenFile::Make("AdCard", World::Persistent());
        card_ = made ? made->Get<AdCard>() : nullptr;
        if (!card_) return listener({.error = "the card is missing"});
        card_->listener = std::move(listener);
        card_->Play();
    }

    void Dismiss() override {
        if (card_) card_->Close();
    }

private:
    Ref<AdCard> card_;
};

}  // namespace

std::unique_ptr<Advertisements> Advertisements::MakeLocal() {
    return std::make_unique<LocalAdvertisements>();
}

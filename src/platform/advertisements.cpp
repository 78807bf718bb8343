/*
 * Plays a countdown card in place of an advertisement and reports its course to the listener. A
 * full run sends Opened, Impression, Rewarded and Closed, in this order. Skip and Dismiss lead
 * straight to Close, which leaves out Rewarded. The service keeps a reference to the card and
 * counts as available while there is none.
 */
#include "platform/advertisements.h"

#include <cmath>

#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

// A local stand-in for an advertisement: a card with a countdown. It closes by itself, or the player skips
// it.
class AdCard : public Component {
public:
    Advertisements::Listener listener;

    void Bind(Binder& bind) override {
        bind.Part("bar", bar_);
        bind.Part("bar/label", remainingSeconds_);
        bind.On("Skip", this, &AdCard::Close);
    }

    Routine Play() {
        constexpr float duration = 5;
        Notify(AdEvent::Opened);
        Notify(AdEvent::Impression);
        for (float elapsed = 0; elapsed < duration; elapsed += Time::RealDelta()) {
            bar_->Set(elapsed / duration);
            // Rounded up, so the label starts at 5 and still says 1 when 0.8 seconds remain.
            remainingSeconds_->SetText(std::to_string(int(std::ceil(duration - elapsed))));
            co_await NextFrame();
        }
        Notify(AdEvent::Rewarded);
        Close();
    }

    void Close() {
        // Stops the countdown first, so that a skipped card can't go on to send Rewarded.
        StopAllRoutines();
        object->Destroy();
        Notify(AdEvent::Closed);
    }

private:
    void Notify(AdEvent::Kind kind) {
        listener(
            {.kind = kind, .network = "local", .mediator = "local", .unit = "card", .format = "rewarded"});
    }

    Slider* bar_ = nullptr;
    Label* remainingSeconds_ = nullptr;
};

REGISTER_COMPONENT(AdCard)

namespace {

class LocalAdvertisements : public Advertisements {
public:
    void Load() override {}
    bool IsAvailable() override { return !card_; }

    void Show(Listener listener) override {
        Object* card = ScreenFile::MakeFromTemplate("AdCard", World::PersistentRoot());
        card_ = card ? card->Get<AdCard>() : nullptr;
        // The event's kind keeps its default, Failed, and the listener hears of it before Show
        // returns.
        if (!card_) return listener({.error = "the template AdCard is missing"});
        // Set before Play, whose first step already calls the listener.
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

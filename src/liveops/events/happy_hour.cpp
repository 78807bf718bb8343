#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "main_layer/hud.h"
#include "store/changes.h"
#include "store/families/events.h"
#include "ui/kit/play_listener.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/screens/router.h"

// Begins and ends Happy Hour, and shows its remaining time on the main layer. A tap there opens its event.
class HappyHour : public Component, public PlayListener {
public:
    void Bind(Binder& bind) override {
        bind.On("OpenHappyHour", [](const HandlerValue&) {
            ButtonSound::Play();
            Router::JumpOrExplain(eMoveType::Hottime);
        });
        newEvents_ = Changes::Listen(Change::Events, [this](int) { Check(); });
    }
    void Enter() override { Check(); }
    void EveryMinute() override { Check(); }
    void Resume() override { Check(); }
    void LanguageChanged() override { Check(); }

private:
    static void Check() {
        const auto end = DataHandler::GetHotTimeEnd();
        DataHandler::SetHotTime(end.has_value());
        Hud::ShowHotTime(end ? FormatString::TextTimeLeftShort(*end) : std::string());
    }

    ListenerGuard newEvents_;
};

REGISTER_COMPONENT(HappyHour)

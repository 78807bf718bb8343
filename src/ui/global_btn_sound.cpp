#include "ui/global_btn_sound.h"

#include "engine/audio/audio.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(GlobalBtnSound)

void GlobalBtnSound::Bind(Binder& bind) {
    bind.On("SFXBtnPress", [](const HandlerValue&) { SFXBtnPress(); });
}

void GlobalBtnSound::SFXBtnPress() {
    static Ref<AudioSource> source;
    if (!source) {
        source = World::Persistent()->AddChild("button sound")->Add<AudioSource>();
        source->group = "Ui";
        source->SetClip(Audio::Load("sfx/BtnPress"));
    }
    source->Play();
}

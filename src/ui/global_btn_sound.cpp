/*
 * Registers one named handler for screens, which makes the same call that code can make directly,
 * without an instance.
 */
#include "ui/global_btn_sound.h"

#include "assets/sound_mgr.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(GlobalBtnSound)

void GlobalBtnSound::Bind(Binder& bind) {
    bind.On("SFXBtnPress", [](const HandlerValue&) { SFXBtnPress(); });
}

void GlobalBtnSound::SFXBtnPress() {
    SoundMgr::PlaySfxUi(SoundName::BtnPress);
}

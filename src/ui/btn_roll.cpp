/*
 * Chooses between two bound sprites in every frame by asking BattleMgr::GetAuto(), so nobody has
 * to report a change.
 */
#include "ui/btn_roll.h"

#include "battle/battle_mgr.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(btnRoll)

void btnRoll::Bind(Binder& bind) {
    bind.Value("autoSprite", autoSprite);
    bind.Value("nonAutoSprite", nonAutoSprite);
}

void btnRoll::Frame() {
    object->Get<Image>()->SetSprite(BattleMgr::GetAuto() ? autoSprite : nonAutoSprite);
}

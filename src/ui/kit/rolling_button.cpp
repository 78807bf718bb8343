/*
 * Picks the picture anew each frame from BattleManager::GetAuto, so a switch made elsewhere shows
 * without telling this component.
 */
#include "ui/kit/rolling_button.h"

#include "battle/battle_manager.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(RollingButton)

void RollingButton::Bind(Binder& bind) {
    bind.Value("autoSprite", autoSprite);
    bind.Value("nonAutoSprite", nonAutoSprite);
}

void RollingButton::Frame() {
    object->Get<Image>()->SetSprite(BattleManager::GetAuto() ? autoSprite : nonAutoSprite);
}

/*
 * Shows an arrow on each side where the bar can still scroll. OnArrow and OffArrow switch between
 * a bar that scrolls and one that stands.
 */
#include "ui/kit/tab_wrap_top.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll.h"

REGISTER_COMPONENT(TabWrapTop)

void TabWrapTop::Bind(Binder& bind) {
    bind.Part("scrollTopBar", scrollTopBar);
    bind.Part("leftArrow", leftArrow);
    bind.Part("rightArrow", rightArrow);
    bind.On("OnScrollChanged", this, &TabWrapTop::OnScrollChanged);
}

void TabWrapTop::OffArrow() {
    scrollTopBar->horizontal = false;
    leftArrow->SetActive(false);
    rightArrow->SetActive(false);
}

void TabWrapTop::OnArrow() {
    scrollTopBar->horizontal = true;
    // Sets the arrows for the present position without waiting for a scroll event.
    OnScrollChanged(scrollTopBar->Position());
}

void TabWrapTop::OnScrollChanged(Vec2 position) {
    // The margin of 0.01 hides an arrow when the bar rests almost at its end.
    leftArrow->SetActive(position.x > 0.01f);
    rightArrow->SetActive(position.x < 0.99f);
}

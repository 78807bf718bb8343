/*
 * Shows or hides the arrows beside a row of tabs by how far it is scrolled. UpdateArrows runs on
 * each scroll event and once when scrolling is enabled; disabling hides both arrows.
 */
#include "ui/kit/extra/tab_arrows.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll_view.h"

REGISTER_COMPONENT(TabArrows)

void TabArrows::Bind(Binder& bind) {
    bind.Part("tabs", tabs_);
    bind.Part("leftArrow", leftArrow_);
    bind.Part("rightArrow", rightArrow_);
    bind.On("Scrolled", this, &TabArrows::UpdateArrows);
}

void TabArrows::DisableScrolling() {
    tabs_->horizontal = false;
    leftArrow_->SetActive(false);
    rightArrow_->SetActive(false);
}

void TabArrows::EnableScrolling() {
    tabs_->horizontal = true;
    // Sets the arrows at once instead of waiting for the next scroll event.
    UpdateArrows(tabs_->ScrollFraction());
}

void TabArrows::UpdateArrows(Vec2 scrollFraction) {
    // The margin of 0.01 absorbs small inaccuracies at the ends: at 0.995 only the left arrow
    // shows, at 0.5 both do.
    leftArrow_->SetActive(scrollFraction.x > 0.01f);
    rightArrow_->SetActive(scrollFraction.x < 0.99f);
}

#include "social/guild/shop_panel.h"

#include "engine/ui/binder.h"

void ShopPanel::Bind(Binder&) {}

void ShopPanel::Enter(eMoveType) {}

void ShopPanel::Draw() {}

bool ShopPanel::Badge() const {
    return false;
}

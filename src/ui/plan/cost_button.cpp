/*
 * Runs a button with a verb and an optional price, and decides whether it can be pressed. Each
 * SetPrice replaces both the price and the reason for being disabled, so SetLockReason has to come
 * after it. A tap on the disabled button tells why in a toast. The count of goods is checked only
 * when a price or reason is set, so the owner has to set the price again after the count changes.
 */
#include "ui/plan/cost_button.h"

#include "assets/assets.h"
#include "core/localization_text.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "store/derived/texts.h"
#include "store/families/goods.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(CostButton)

namespace {

constexpr float VerbYAbovePrice = 18, VerbYAlone = 3;    // Above the button's center.
constexpr float OneLineHeight = 36, TwoLineHeight = 64;  // The verb has room for two lines if it is alone.
constexpr float IconGap = 3;

}  // namespace

void CostButton::Bind(Binder& bind) {
    bind.Part("", button);
    bind.Part("label", verb_);
    bind.Part("price", priceLine_);
    bind.Part("price/icon", priceIcon_);
    bind.Part("price/label", priceText_);
    bind.Part("badge", badge_);
    bind.Value("centred", centered_);
    if (!button) return;
    button->onDisabledClick = [this] {
        ButtonSound::Play();
        // A given reason goes before the message about missing goods.
        if (!disabledReason_.empty())
            Toast::Open(disabledReason_);
        else if (price_)
            Toast::Open(MissingGoodsText(price_->propertyType, price_->propertyId));
    };
}

std::string CostButton::MissingGoodsText(int type, int id) {
    return Text::Format(LocalizationText::GetText("msg_missing"), FormatString::GetGoodsName(type, id));
}

void CostButton::SetPrice() {
    // The empty text hides the price line, and the empty reason leaves the button enabled.
    SetPrice(nullptr, {});
}

void CostButton::SetPrice(nGoods price) {
    ShowPrice(Assets::GetIcon(price.propertyType, price.propertyId),
              GoodsLook::AmountText(price.propertyType, price.propertyId, price.propertyCount));
    // Moved only after ShowPrice has been given the icon and text made from it.
    price_ = std::move(price);
    disabledReason_.clear();
    UpdateInteractable();
}

// For prices that aren't counted as goods: the caller checks them and passes a text in missing if
// the player can't pay.
void CostButton::SetPrice(SpriteRef icon, std::string price, std::string missing) {
    ShowPrice(std::move(icon), std::move(price));
    price_.reset();
    disabledReason_ = std::move(missing);
    UpdateInteractable();
}

void CostButton::SetLockReason(std::string reason) {
    // An empty reason changes nothing; only SetPrice can clear an earlier one.
    if (reason.empty()) return;
    disabledReason_ = std::move(reason);
    UpdateInteractable();
}

void CostButton::SetVerb(std::string textKey) {
    verb_->SetKey(std::move(textKey));
}

void CostButton::SetVerbText(std::string text) {
    verb_->SetText(std::move(text));
}

void CostButton::SetBadge(bool shown) {
    badge_->SetActive(shown);
}

// Without goods as a price this is true. At a price of 100, holding 100 is enough and 99 is not.
bool CostButton::CanPay() const {
    return !price_ ||
           DataHandler::GetGoodsCount(price_->propertyType, price_->propertyId) >= price_->propertyCount;
}

bool CostButton::IsInteractable() const {
    return disabledReason_.empty() && CanPay();
}

void CostButton::ShowPrice(SpriteRef icon, std::string text) {
    const bool hasPrice = !text.empty();
    priceLine_->SetActive(hasPrice);
    priceIcon_->SetEnabled(icon != nullptr);
    // Worked out before the icon is moved away in the next line.
    const float iconWidth = icon ? priceIcon_->object->GetPlacement().size.x + IconGap : 0;
    priceIcon_->SetSprite(std::move(icon));
    priceText_->SetText(std::move(text));
    if (!centered_) return;
    verb_->object->SetAnchoredPosition({0, hasPrice ? VerbYAbovePrice : VerbYAlone});
    verb_->object->SetSize({verb_->object->GetPlacement().size.x, hasPrice ? OneLineHeight : TwoLineHeight});
    // Shifts text and icon so that the pair looks centered. An icon 30 wide makes iconWidth 33, so
    // the text moves 16.5 to the right; if the text is 60 wide, the icon goes to -30. The text has
    // to be set before it is measured.
    priceText_->object->SetAnchoredPosition({iconWidth / 2, 0});
    priceIcon_->object->SetAnchoredPosition({-priceText_->TextSize().x / 2, 0});
}

void CostButton::UpdateInteractable() {
    button->SetInteractable(IsInteractable());
    // Only missing goods change the price's color; a lock reason disables the button and leaves
    // the color alone.
    priceText_->color = CanPay() ? TextColors::Plain : TextColors::Worse;
}

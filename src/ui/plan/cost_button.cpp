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
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(CostButton)

namespace {

constexpr float VerbAbovePrice = 18, VerbAlone = 3;  // Above the button's center.
constexpr float OneLine = 36, TwoLines = 64;
constexpr float IconGap = 3;

}  // namespace

void CostButton::Bind(Binder& bind) {
    bind.Part("", button);
    bind.Part("label", verb_);
    bind.Part("price", priceLine_);
    bind.Part("price/icon", icon_);
    bind.Part("price/label", text_);
    bind.Part("badge", badge_);
    bind.Value("centred", centered_);
    if (!button) return;
    button->onRefused = [this] {
        ButtonSound::Play();
        if (!refusal_.empty())
            Toast::Open(refusal_);
        else if (price_)
            Toast::Open(Missing(price_->propertyType, price_->propertyId));
    };
}

std::string CostButton::Missing(int type, int id) {
    return Text::Format(LocalizationText::GetText("msg_missing"), FormatString::GetGoodsName(type, id));
}

void CostButton::Offer() {
    Offer(nullptr, {});
}

void CostButton::Offer(nGoods price) {
    ShowPrice(Assets::GetIcon(price.propertyType, price.propertyId),
              GoodsLook::AmountText(price.propertyType, price.propertyId, price.propertyCount));
    price_ = std::move(price);
    refusal_.clear();
    Follow();
}

void CostButton::Offer(SpriteRef icon, std::string price, std::string missing) {
    ShowPrice(std::move(icon), std::move(price));
    price_.reset();
    refusal_ = std::move(missing);
    Follow();
}

void CostButton::Refuse(std::string reason) {
    if (reason.empty()) return;
    refusal_ = std::move(reason);
    Follow();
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

bool CostButton::Possible() const {
    if (!refusal_.empty()) return false;
    return !price_ ||
           DataHandler::GetGoodsCount(price_->propertyType, price_->propertyId) >= price_->propertyCount;
}

void CostButton::ShowPrice(SpriteRef icon, std::string text) {
    const bool hasPrice = !text.empty();
    priceLine_->SetActive(hasPrice);
    icon_->SetEnabled(icon != nullptr);
    const float iconWidth = icon ? icon_->object->Rectangle().size.x + IconGap : 0;
    icon_->SetSprite(std::move(icon));
    text_->SetText(std::move(text));
    if (!centered_) return;
    verb_->object->SetAnchored({0, hasPrice ? VerbAbovePrice : VerbAlone});
    verb_->object->SetSize({verb_->object->Rectangle().size.x, hasPrice ? OneLine : TwoLines});
    text_->object->SetAnchored({iconWidth / 2, 0});
    icon_->object->SetAnchored({-text_->TextSize().x / 2, 0});
}

void CostButton::Follow() {
    button->SetInteractable(Possible());
}

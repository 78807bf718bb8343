#include "ui/popups/odds_popup.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/goods_item.h"

REGISTER_COMPONENT(OddsPopup)

void OddsPopup::Bind(Binder& bind) {
    BindClose(bind);
    bind.Part("txtTitle", txtTitle);
    bind.Part("txtCon", txtMsg);
    bind.Part("groupRate", groupRate);
    bind.Part("groupRate/btnPrev", btnPrev);
    bind.Part("groupRate/btnNext", btnNext);
    bind.Part("groupRate/groupRarity/txtT", rarities_.title);
    bind.Parts("groupRate/groupRarity/rates", rarities_.rows);
    bind.Part("groupRate/groupGrade/txtT", grades_.title);
    bind.Parts("groupRate/groupGrade/rates", grades_.rows);
    bind.Part("groupRate/groupOther/txtT", txtOtherT);
    bind.Part("groupRate/groupOther/txtMsg", txtOtherMsg);
    bind.Part("groupRate/groupOther/GoodsItem", goodsItem);
    bind.Part("groupRate/groupOther/check", goCheck);
    bind.On("BtnPrevPressed", [this](const HandlerValue&) { Press(text_.no); });
    bind.On("BtnNextPressed", [this](const HandlerValue&) { Press(text_.yes); });
}

void OddsPopup::Open(Action previous, Action next) {
    text_ = {.yes = std::move(next), .no = std::move(previous)};
    GamePopup::Open();
}

void OddsPopup::SetTitleContent(std::string title, std::string content) {
    txtTitle->SetText(std::move(title));
    txtMsg->SetText(std::move(content));
    txtMsg->object->SetActive(true);
    groupRate->SetActive(false);
}

void OddsPopup::SetPrevNext(std::string title, bool previous, bool next) {
    txtTitle->SetText(std::move(title));
    btnPrev->SetInteractable(previous);
    btnNext->SetInteractable(next);
}

void OddsPopup::Section::Fill(std::string text, const std::vector<std::string>& texts) {
    title->SetText(std::move(text));
    for (size_t i = 0; i < rows.size(); ++i) {
        rows[i]->object->SetActive(i < texts.size());
        if (i < texts.size()) rows[i]->SetText(texts[i]);
    }
}

void OddsPopup::SetRarityRates(std::string title, const std::vector<std::string>& texts) {
    rarities_.Fill(std::move(title), texts);
    txtMsg->object->SetActive(false);
    groupRate->SetActive(true);
}

void OddsPopup::SetGradeRates(std::string title, const std::vector<std::string>& texts) {
    grades_.Fill(std::move(title), texts);
}

void OddsPopup::SetOthers(std::string title, std::string message) {
    txtOtherT->SetText(std::move(title));
    txtOtherMsg->SetText(std::move(message));
    txtOtherMsg->object->SetActive(true);
    goodsItem->object->SetActive(false);
    goCheck->SetActive(false);
}

void OddsPopup::SetOthers(std::string title, const nGoods& goods, bool check) {
    txtOtherT->SetText(std::move(title));
    txtOtherMsg->object->SetActive(false);
    goodsItem->object->SetActive(true);
    goodsItem->SetData(goods);
    goCheck->SetActive(check);
}

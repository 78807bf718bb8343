/*
 * Shows rates by rarity and grade with a section for other things, or a plain text in their place.
 * Open stores the actions for the two arrow buttons, and the setters fill in the content. An arrow
 * leaves the popup open, so its action can call the setters again to show another page.
 */
#include "ui/qz_pp_rarity_rate2.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods_item.h"

REGISTER_COMPONENT(QZPpRarityRate2)

void QZPpRarityRate2::Bind(Binder& bind) {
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
    // The actions for previous and next are kept in the fields for no and yes.
    bind.On("BtnPrevPressed", [this](const HandlerValue&) { Press(text_.no); });
    bind.On("BtnNextPressed", [this](const HandlerValue&) { Press(text_.yes); });
}

void QZPpRarityRate2::Open(Action previous, Action next) {
    text_ = {.yes = std::move(next), .no = std::move(previous)};
    // This overload leaves all labels as they are, so the title and content come from the setters
    // alone.
    QZPopup::Open();
}

void QZPpRarityRate2::SetTitleContent(std::string title, std::string content) {
    txtTitle->SetText(std::move(title));
    txtMsg->SetText(std::move(content));
    // The plain text and the group of rates replace each other: this method shows the text,
    // SetRarityRates the group.
    txtMsg->object->SetActive(true);
    groupRate->SetActive(false);
}

void QZPpRarityRate2::SetPrevNext(std::string title, bool previous, bool next) {
    txtTitle->SetText(std::move(title));
    btnPrev->SetInteractable(previous);
    btnNext->SetInteractable(next);
}

void QZPpRarityRate2::Section::Fill(std::string text, const std::vector<std::string>& texts) {
    title->SetText(std::move(text));
    for (size_t i = 0; i < rows.size(); ++i) {
        // Rows without a text are hidden: with 6 rows and 4 texts, rows 4 and 5 disappear. Texts
        // beyond the last row are dropped.
        rows[i]->object->SetActive(i < texts.size());
        if (i < texts.size()) rows[i]->SetText(texts[i]);
    }
}

void QZPpRarityRate2::SetRarityRates(std::string title, const std::vector<std::string>& texts) {
    rarities_.Fill(std::move(title), texts);
    txtMsg->object->SetActive(false);
    groupRate->SetActive(true);
}

void QZPpRarityRate2::SetGradeRates(std::string title, const std::vector<std::string>& texts) {
    // This doesn't make the group of rates visible; after a plain text, SetRarityRates has to do
    // that.
    grades_.Fill(std::move(title), texts);
}

void QZPpRarityRate2::SetOthers(std::string title, std::string message) {
    txtOtherT->SetText(std::move(title));
    txtOtherMsg->SetText(std::move(message));
    // The message and the goods share this section, so each overload hides what the other one
    // shows.
    txtOtherMsg->object->SetActive(true);
    goodsItem->object->SetActive(false);
    goCheck->SetActive(false);
}

void QZPpRarityRate2::SetOthers(std::string title, const nGoods& goods, bool check) {
    txtOtherT->SetText(std::move(title));
    txtOtherMsg->object->SetActive(false);
    goodsItem->object->SetActive(true);
    goodsItem->SetData(goods);
    goCheck->SetActive(check);
}

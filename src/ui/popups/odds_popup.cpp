/*
 * Shows numbered pages, one at a time, that the caller's getPage creates on request. Open stores
 * the page range and draws the current page; TurnPage changes the number and draws again. Draw
 * also sets which of the two page buttons can be pressed.
 */
#include "ui/popups/odds_popup.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(OddsPopup)

void OddsPopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("page/previous", previous_);
    bind.Part("page/next", next_);
    bind.Part("page/rarities/heading", rarities_.title);
    bind.Parts("page/rarities/lines", rarities_.lines);
    bind.Part("page/grades/heading", grades_.title);
    bind.Parts("page/grades/lines", grades_.lines);
    bind.Part("page/other/heading", otherTitle_);
    bind.Part("page/other/text", otherText_);
    bind.Part("page/other/tile", otherGoods_);
    bind.Part("page/other/tick", checkMark_);
    bind.On("Turn", this, &OddsPopup::TurnPage);
}

void OddsPopup::Open(OddsPages pages) {
    auto* popup = PopupLayer::Find<OddsPopup>();
    if (!popup) return;
    popup->pages_ = std::move(pages);
    popup->Draw();
    popup->Show();
}

void OddsPopup::TurnPage(int change) {
    ButtonSound::Play();
    // The number isn't limited here. Draw keeps it in range by disabling the button at each end.
    pages_.currentPage += change;
    Draw();
}

void OddsPopup::Draw() {
    // getPage is called without a check, so the caller of Open must set it. It runs again for each
    // turn of a page.
    const OddsPage page = pages_.getPage(pages_.currentPage);
    previous_->SetInteractable(pages_.currentPage > pages_.firstPage);
    // With pages 1 to 3, page 3 disables this button, and page 1 disables the other.
    next_->SetInteractable(pages_.currentPage < pages_.lastPage);
    title_->SetText(page.title);
    rarities_.Show(page.rarities);
    grades_.Show(page.grades);
    otherTitle_->SetText(page.otherTitle);
    // Goods take the place of the text, so the label is emptied, or it would keep the text of the
    // page before.
    otherText_->SetText(page.otherGoods ? "" : page.otherText);
    otherGoods_->object->SetActive(page.otherGoods.has_value());
    checkMark_->SetActive(page.otherGoods && page.isChecked);
    if (page.otherGoods) otherGoods_->SetData(*page.otherGoods);
}

void OddsPopup::Column::Show(const OddsPage::Column& column) {
    title->SetText(column.title);
    // Every label is written, so a shorter page leaves no lines of a longer one: 5 lines in 7
    // labels empty the last two. Lines beyond the labels aren't shown.
    for (size_t i = 0; i < lines.size(); ++i)
        lines[i]->SetText(i < column.lines.size() ? column.lines[i] : "");
}

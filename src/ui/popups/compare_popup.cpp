#include "ui/popups/compare_popup.h"

#include "data/records/armor.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/compare_item.h"

REGISTER_COMPONENT(ComparePopup)

namespace {

// What each mode shows.
struct Layout {
    Vec2 size;
    bool current, other, buttons, red;
    float buttonsX;
    enum { ByLevel, Higher } arrow;
    bool locks;
};
constexpr Layout layouts[] = {
    {{1028, 580}, true, true, false, false, 0, Layout::ByLevel, false},  // Supply
    {{508, 660}, true, false, true, false, 0, Layout::ByLevel, true},    // ArmorPreset
    {{508, 660}, true, false, true, true, 0, Layout::ByLevel, true},     // ArmorCur
    {{508, 660}, false, true, true, true, 0, Layout::Higher, true},      // ArmorNew
    {{1028, 660}, true, true, true, true, 260, Layout::ByLevel, true},   // ArmorAll
};

}  // namespace

void ComparePopup::Bind(Binder& bind) {
    BindClose(bind);
    bind.Part("txtTitle", txtTitle);
    bind.Part("line", goLine);
    bind.Part("wrapper", rtrfBtn);
    bind.Part("wrapper/btnRed", btnRed);
    bind.Part("wrapper/btnRed/txt", txtBtnNo);
    bind.Part("wrapper/btnYellow/txt", txtBtnYes);
    bind.Part("items/CompareItemCur", compareItemCur);
    bind.Part("items/CompareItemNew", compareItemNew);
    bind.Part("items/CompareItemNew/txtName/stat", imgStat);
    bind.Value("sprStats", sprStats);
    bind.On("BtnRedPressed", this, &ComparePopup::BtnNoPressed);
    bind.On("BtnYellowPressed", this, &ComparePopup::BtnYesPressed);
}

void ComparePopup::Open(eMode mode, const cArmor& current, const cArmor& other, PopupText text) {
    const Layout& layout = layouts[mode];
    object->SetSize(layout.size);
    goLine->SetActive(layout.current && layout.other);
    rtrfBtn->SetActive(layout.buttons);
    rtrfBtn->SetAnchored({layout.buttonsX, rtrfBtn->Anchored().y});
    compareItemCur->object->SetActive(layout.current);
    compareItemNew->object->SetActive(layout.other);
    compareItemCur->SetData(current);
    compareItemNew->SetData(other);
    compareItemCur->SetLock(layout.locks && current.isLock);
    compareItemNew->SetLock(layout.locks && other.isLock);
    const size_t arrow = layout.arrow == Layout::Higher || other.lv > current.lv ? 2
                         : other.lv == current.lv                                ? 1
                                                                                 : 0;
    if (arrow < sprStats.size()) imgStat->SetSprite(sprStats[arrow]);
    btnRed->object->SetActive(layout.red);
    btnRed->SetInteractable(!(layout.other ? other : current).isLock);
    if (!layout.buttons) text.yes = text.no = nullptr;
    GamePopup::Open(std::move(text), {});
}

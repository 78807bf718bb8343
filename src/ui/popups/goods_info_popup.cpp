#include "ui/popups/goods_info_popup.h"

#include "app/session/single_mgr.h"
#include "data/store/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_detail.h"

REGISTER_COMPONENT(GoodsInfoPopup)

void GoodsInfoPopup::Bind(Binder& bind) {
    BindClose(bind);
    bind.Part("detail", detail_);
    if (!detail_) return;
    // The jump closes whatever is open, unless a battle forbids it.
    detail_->onMove = [this](eMoveType target) {
        SingleMgr::MoveContent(static_cast<int>(target));
        Close();
    };
}

void GoodsInfoPopup::OpenGoodsInfoPopUp(int type, int id) {
    const GoodsData* goods = DataHandler::GetWhereToGet(type, id);
    if (!goods) return;
    detail_->Show(*goods);
    Open();
}

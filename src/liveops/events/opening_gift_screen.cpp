/*
 * Shows the gift's goods, its remaining time and a claim button, all read from the shared events
 * store. Opening the screen fills it through Refresh, and a check each second closes it once the
 * gift can no longer be claimed. A successful claim stores the new state, announces the mail and
 * closes the screen itself.
 */
#include "core/localization_text.h"
#include "data/records/answers/events.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "session/claim.h"
#include "store/families/events.h"
#include "store/families/mail.h"
#include "ui/goods/goods_grid.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/countdown.h"
#include "ui/plan/cost_button.h"
#include "ui/popups/message_popup.h"

// Offers the welcome gift, which each player can claim once. It arrives by mail.
class OpeningGiftScreen : public GameScreen {
public:
    void Bind(Binder& bind) override {
        GameScreen::Bind(bind);
        bind.Part("window/tiles", tiles_);
        bind.Part("window/left", countdown_);
        bind.Part("window/claim", claim_);
        bind.On("Claim", this, &OpeningGiftScreen::Claim);
    }
    void Refresh() override {
        // A refresh can come while the screen is closed; it is filled on opening anyway.
        if (!IsOpen()) return;
        std::vector<nGoods> goods = nGoods::ParseReward(DataHandler::events.openingGift->rewards);
        // Entries without a goods type would otherwise get empty tiles.
        std::erase_if(goods, [](const nGoods& item) { return item.propertyType == GoodsType::None; });
        tiles_->Show(goods);
        countdown_->Show(DataHandler::events.openingGift->endAt);
        claim_->SetPrice();
        if (!DataHandler::CanClaimOpeningGift()) claim_->SetLockReason(LocalizationText::GetText("all_comp"));
    }
    // Closes the screen when the time to claim the gift is over.
    void EverySecond() override {
        // Waits while the screen is busy, so it does not close under a claim that is still on its
        // way.
        if (IsOpen() && !IsBusy() && !DataHandler::CanClaimOpeningGift()) ForceClose();
    }

private:
    void Opened(const ScreenArguments&) override { Refresh(); }

    void Claim() {
        ButtonSound::Play();
        ::Claim(*this, Api::OpeningGift, nIdLv{}, [this](const EventRewardReturn& answer) {
            // Without a saved reward the screen stays open and nothing is changed.
            if (!answer.playEventReward) return std::vector<nGoods>();
            DataHandler::events.openingGiftState = answer.playEventReward;
            // Counts the new mail at once, without asking the server for the mailbox.
            DataHandler::SetMailCount(DataHandler::mail.unclaimedCount + 1);
            MessagePopup::Open({.message = LocalizationText::GetText("msg_buysuccmail"),
                                .title = LocalizationText::GetText("event_open")});
            ForceClose();
            // Reports no goods, as they are in the mail and not yet the player's.
            return std::vector<nGoods>();
        });
    }

    GoodsGrid* tiles_ = nullptr;
    Countdown* countdown_ = nullptr;
    CostButton* claim_ = nullptr;
};

REGISTER_COMPONENT(OpeningGiftScreen)

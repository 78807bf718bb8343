/*
 * Sells offers on tabs, one for each shop section, and leaves out the offers whose time is over.
 * UpdateOffers gathers the ids for the current tab in offerIds_, and the list draws its cards from
 * that field, so the ids have to be updated before the list is shown or counted. A tap on a pack
 * opens its contents, and purchases from there and from the cards both go through Buy.
 */
#include "liveops/shop/shop_screen.h"

#include <algorithm>
#include <utility>

#include "core/time_utils.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "liveops/shop/pack_contents.h"
#include "session/buy.h"
#include "store/families/conditions.h"
#include "store/families/shop.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/countdown.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/offer_card.h"
#include "ui/popups/message_popup.h"

REGISTER_COMPONENT(ShopScreen)

using namespace DataHandler;

namespace {

constexpr int ContentsViewCode = 90001;
constexpr int LimitedTab = 0, PacksTab = 1;  // The tabs have the order of eShopType.

constexpr const char* PackBackgrounds[] = {"ui/cardOrange", "ui/cardGreen", "ui/cardBlue", "ui/cardPurple",
                                           "ui/cardRed"};
constexpr const char* DefaultBackground = "ui/cardBlue";

// Returns the background of an offer. Packs alternate between several.
const char* BackgroundOf(const dShop& row) {
    // sortOrder 7 gives 7 % 5 = 2, the blue card. The cast to an unsigned type keeps the index in
    // range for a negative value too.
    const auto index = size_t(row.sortOrder);
    return row.path.empty() ? DefaultBackground : PackBackgrounds[index % std::size(PackBackgrounds)];
}

std::vector<int> RunningOffers(eShopType section) {
    std::vector<int> offers = GetShopIds(section);
    // One time is taken for the whole list, so the offers are judged at the same moment. An offer
    // that ends exactly now is already left out.
    std::erase_if(offers, [now = TimeUtils::Now()](int id) { return GetShop(id)->endAt <= now; });
    return offers;
}

// Returns when the next of these offers ends.
DateTime EarliestEnd(const std::vector<int>& offers) {
    // Without offers the result stays at the latest possible time.
    DateTime first = DateTime::Max();
    for (const int id : offers) first = std::min(first, GetShop(id)->endAt);
    return first;
}

}  // namespace

void ShopScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("sheet/offers", list_);
    bind.Part("stage/limited/clock", limitedCountdown_);
    bind.Part("contents", contents_);
    bind.On("CloseContents", [this](const HandlerValue&) { Back(); });
    // The limited offers end with the month. The tab then stays empty until the next ones are loaded.
    limitedCountdown_->onEnd = [this] { Refresh(); };
    contents_->onBuy = [this](int offer) { Buy(offer); };
    // LeaveEmptyTab judges by offerIds_, so it comes after the refresh.
    eventsListener_ = Changes::Listen(Change::Events, [this](int) {
        if (!IsOpen()) return;
        Refresh();
        LeaveEmptyTab();
    });
    // The fight continues behind the shop and can unlock offers.
    stageListener_ = Changes::Listen(Change::CurrentStage, [this](int isFirstWin) {
        if (isFirstWin) Refresh();
    });
}

eShopType ShopScreen::Section() const {
    return static_cast<eShopType>(CurrentTab());
}

void ShopScreen::Opened(const ScreenArguments& arguments) {
    if (!pictures_)
        Pictures::LoadAtlasAsync("atlasShopIcon", [this, alive = Ref<ShopScreen>(this)](AtlasRef atlas) {
            // The atlas may arrive after the screen is gone. Cards drawn before it arrives have no
            // picture from it, hence the refresh.
            if (!alive) return;
            pictures_ = std::move(atlas);
            Refresh();
        });
    PlanScreen::Opened(arguments);
    LeaveEmptyTab();
}

void ShopScreen::Closed() {
    contents_->Close();
}

void ShopScreen::TabEntered() {
    contents_->Close();
    AddRecord(eCondition::OpenShop, 1);
    if (Section() == eShopType::General) AddRecord(eCondition::OpenShopGeneral, 1);
    if (Section() == eShopType::Arcade) AddRecord(eCondition::OpenShopArcade, 1);
    // The list keeps its place if the screen was closed in between.
    if (std::exchange(listedTab_, CurrentTab()) == CurrentTab()) return;
    UpdateOffers();
    // The callback looks into offerIds_ at each draw, so after an update row n shows the offer
    // that now has that index.
    list_->Show<OfferCard>(int(offerIds_.size()),
                           [this](OfferCard& card, int n) { DrawCard(card, offerIds_.at(size_t(n))); });
}

void ShopScreen::UpdateOffers() {
    const std::vector<int> limited = RunningOffers(eShopType::Event);
    // The tab stays visible while the player is on it, even without offers; otherwise it is hidden
    // when no limited offer is running.
    rail->At(LimitedTab).object->SetActive(!limited.empty() || CurrentTab() == LimitedTab);
    limitedCountdown_->Show(EarliestEnd(limited));
    offerIds_ = RunningOffers(Section());
}

void ShopScreen::LeaveEmptyTab() {
    if (CurrentTab() == LimitedTab && offerIds_.empty()) rail->Select(PacksTab);
}

void ShopScreen::Draw() {
    UpdateOffers();
    list_->SetCount(int(offerIds_.size()));
    if (contents_->IsOpen()) contents_->Draw();
}

void ShopScreen::DrawCard(OfferCard& card, int id) {
    const dShop& row = *GetShop(id);
    Offer offer = Offer::Of(row);
    const bool isPack = !row.path.empty();
    const bool areGems = row.shopType == eShopType::Dia;
    // Gems take precedence over a path: offer 12 of the gems section uses the picture "gems12".
    if (pictures_ && (isPack || areGems))
        offer.picture = pictures_->Get(areGems ? "gems" + std::to_string(id) : row.path);
    card.object->Get<Image>()->SetSprite(BackgroundOf(row));
    card.onBuy = [this, id] { Buy(id); };
    // The card may have shown a pack before, so the old handler has to go.
    card.onTap = nullptr;
    if (isPack)
        card.onTap = [this, id, picture = offer.picture] {
            if (IsBusy()) return;
            // The offer may have ended since the card was drawn.
            if (GetShop(id)->endAt <= TimeUtils::Now())
                return void(MessagePopup::OpenByKey("error_nobuyshop"));
            contents_->Open(id, picture);
        };
    card.Show(offer);
}

void ShopScreen::Buy(int offer) {
    BuyOffer(*this, offer, [this] { contents_->Close(); });
}

int ShopScreen::InnerViewCode() const {
    return contents_->IsOpen() ? ContentsViewCode : 0;
}

void ShopScreen::CloseInnerView() {
    ButtonSound::Play();
    contents_->Close();
}

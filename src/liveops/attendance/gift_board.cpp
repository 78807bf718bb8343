/*
 * Fills a day board with the gifts of one board type and claims the gift of the tapped day. Show
 * stores the screen and the type, and Claim reads both later. The claim goes to the server, and
 * the answer's handler updates the store and returns the goods that the player gained.
 */
#include "liveops/attendance/gift_board.h"

#include "data/records/answers/attendance.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "session/claim.h"
#include "session/services/usage.h"
#include "store/families/events.h"
#include "store/families/shop.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/day_board.h"

REGISTER_COMPONENT(GiftBoard)

using namespace DataHandler;

void GiftBoard::Bind(Binder& bind) {
    bind.Part("board", dayBoard_);
    dayBoard_->onClaim = [this](int day) { Claim(day); };
}

void GiftBoard::Show(GameScreen& screen, int type) {
    screen_ = &screen;
    type_ = type;
    const dAttend* board = GetGiftBoard(type);
    // A type without a record shows an empty board.
    dayBoard_->Show(board ? board->rewards : std::vector<AttendReward>(), GetGiftBoardState(type).day,
                    CanClaimGift(type));
}

void GiftBoard::Claim(int day) {
    const dAttend* board = GetGiftBoard(type_);
    if (!board || !CanClaimGift(type_)) return;
    ButtonSound::Play();
    // Days count from 1, so day 1 reads rewards[0].
    std::vector<nGoods> gifts = nGoods::ParseReward(board->rewards[day - 1].rewards);
    std::erase_if(gifts, OwnsPermanently);  // Such as outfits that the player already has.
    // Copies the type, because another Show may change `type_` before the answer arrives.
    const auto handleAnswer = [type = type_, gifts = std::move(gifts)](const AttendInfoReturn& answer) {
        if (!answer.playAttend) return std::vector<nGoods>();
        const cAttend& state = *answer.playAttend;
        ApplyClaimedGift(state);
        // The report counts ten days for each completed round, although a round has fourteen.
        constexpr int perRound = 10;
        // Day 3 with a clearCnt of 2 gives 3 + 10 * 2 = 23.
        if (type == GiftBoards::Fortnight) Usage::ReportAttendance(state.day + perRound * state.clearCnt);
        return gifts;
    };
    ::Claim(*screen_, Api::Attend, AttendTypeRequest{type_, day}, handleAnswer);
}

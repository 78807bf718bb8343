/*
 * Lists the record types for the player's account and what surrounds it: attendance, goods,
 * events, mail, passes, saved games, play records, quests, requests by id, the shop and system
 * data. There is a single function, which turns each type name into a RecordType through the
 * RECORD macro and returns them all in one vector. It keeps no state and needs no earlier call.
 * The headers come in two sets, the answers and the plain records, and the list draws on both.
 */
#include "data/records/answers/attendance.h"
#include "data/records/answers/events.h"
#include "data/records/answers/mail.h"
#include "data/records/answers/passes.h"
#include "data/records/answers/play_records.h"
#include "data/records/answers/player.h"
#include "data/records/answers/quests.h"
#include "data/records/answers/shop.h"
#include "tests/data/records/record_types.h"

#include "data/records/attendance.h"
#include "data/records/common_records.h"
#include "data/records/constants.h"
#include "data/records/currencies.h"
#include "data/records/event_image.h"
#include "data/records/events.h"
#include "data/records/goods.h"
#include "data/records/goods_changes.h"
#include "data/records/mail.h"
#include "data/records/passes.h"
#include "data/records/play_data.h"
#include "data/records/play_records.h"
#include "data/records/player.h"
#include "data/records/quests.h"
#include "data/records/server_error.h"
#include "data/records/shop.h"
#include "data/records/system_data.h"

// Builds a new vector at each call, so a caller may change or extend its copy without an effect on
// later calls. GrowthRecords returns the same type, which lets both lists be handled alike or
// joined.
std::vector<RecordType> AccountRecords() {
    // The list is kept by hand: a new record needs its header above and an entry here, and one
    // that is left out is simply absent from the result, with no error from this function. The
    // vector keeps the order written here, from AttendReward to nSystemData, and doesn't look for
    // duplicates, so a type entered twice would be returned twice. Mind names that differ by a
    // letter, such as nIdLv and nIdlLv.
    return {RECORD(AttendReward),
            RECORD(dAttend),
            RECORD(cAttend),
            RECORD(AttendTypeRequest),
            RECORD(AttendInfoReturn),
            RECORD(dConst),
            RECORD(dGame),
            RECORD(cGoodsData),
            RECORD(cLedger),
            RECORD(cOrigin),
            RECORD(nServerGoodsChanges),
            RECORD(nGoodsChanges),
            RECORD(dBanner),
            RECORD(dEvent),
            RECORD(dEventInfo),
            RECORD(cEventItem),
            RECORD(EventServerReturn),
            RECORD(dRewardEvent),
            RECORD(cRewardEvent),
            RECORD(EventRewardReturn),
            RECORD(nReward),
            RECORD(nGoods),
            RECORD(nRewardLimit),
            RECORD(nRarity),
            RECORD(dMail),
            RECORD(nMailRefreshReturn),
            RECORD(nMailGetReturn),
            RECORD(dPassLevel),
            RECORD(dPass),
            RECORD(sPassPlay),
            RECORD(nPassRewardReturn),
            RECORD(nPlayData),
            RECORD(nSaveData),
            RECORD(nSaveReturn),
            RECORD(dImageInfo),
            RECORD(dImageList),
            RECORD(ServerError),
            RECORD(MissionRecord),
            RECORD(cTotalRecord),
            RECORD(cDailyRecord),
            RECORD(nRecordRequest),
            RECORD(RecordReturn),
            RECORD(cPlayData),
            RECORD(cPlayCostume),
            RECORD(cPlayPreset),
            RECORD(nPreset),
            RECORD(nPresetName),
            RECORD(nPlayPresetReturn),
            RECORD(nUserInfo),
            RECORD(cMasterData),
            RECORD(nMasterData),
            RECORD(nNameChangeReturn),
            RECORD(nGoodsGet),
            RECORD(nLvUp),
            RECORD(dQuest),
            RECORD(cQuestDaily),
            RECORD(cQuestRepeat),
            RECORD(cQuestEvent),
            RECORD(cQuestAttend),
            RECORD(dMission),
            RECORD(QuestClaimReturn),
            RECORD(QuestDailyReturn),
            RECORD(QuestRepeatReturn),
            RECORD(QuestDailyAllReturn),
            RECORD(QuestRepeatAllReturn),
            RECORD(QuestEventReturn),
            RECORD(QuestEventAllReturn),
            RECORD(cQuestMissionReturn),
            RECORD(nIdStr),
            RECORD(nIdCnts),
            RECORD(nIdLv),
            RECORD(nIdlLv),
            RECORD(nIdCnt),
            RECORD(nIdBuyCnt),
            RECORD(nIdStatRequest),
            RECORD(nIdsStatRequest),
            RECORD(nIdSlot),
            RECORD(nIdHave),
            RECORD(nIdTypeLock),
            RECORD(nIdGuardianSlot),
            RECORD(nIdLvInfo),
            RECORD(nIdEnhance),
            RECORD(nBattleResultRequest),
            RECORD(nUserCode),
            RECORD(nToken),
            RECORD(nCoupon),
            RECORD(dTotalLvValue),
            RECORD(dShop),
            RECORD(sShopPlay),
            RECORD(nShopBuyReturn),
            RECORD(nSystemData)};
}

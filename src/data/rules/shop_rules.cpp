/*
 * Tells when an offer's purchase limit starts afresh and which goods are worth owning once.
 */
#include "data/rules/shop_rules.h"

#include "data/rules/game_calendar.h"

DateTime ShopRules::RefreshTime(const dShop& offer, DateTime now) {
    switch (offer.refreshType) {
        case eRefreshType::Period: return offer.endAt;
        case eRefreshType::Daily: return GameCalendar::DayStart(now, 1);
        case eRefreshType::Weekly: return GameCalendar::WeekStart(now, 1);
        case eRefreshType::Monthly: return GameCalendar::MonthStart(now, 1);
        // Other offers never refresh, so their limit holds for good.
        default: return DateTime::Max();
    }
}

bool ShopRules::CanOwnOnlyOne(int type) {
    // Other types add up, so buying them again is useful.
    return type == GoodsType::Outfit || type == GoodsType::WeaponSkin || type == GoodsType::AdsRemove;
}

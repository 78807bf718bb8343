#include "data/rules/shop_rules.h"

#include "data/rules/game_calendar.h"

DateTime ShopRules::RefreshAt(const dShop& offer, DateTime now) {
    switch (offer.refreshType) {
        case eRefreshType::Period: return offer.endAt;
        case eRefreshType::Daily: return GameCalendar::Day(now, 1);
        case eRefreshType::Weekly: return GameCalendar::Week(now, 1);
        case eRefreshType::Monthly: return GameCalendar::Month(now, 1);
        default: return DateTime::Max();
    }
}

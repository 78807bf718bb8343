/*
 * Finds the counter of a currency through the member pointer in its GoodsKind row, so a new int
 * currency needs a row there but no change here. An unknown id gives null.
 */
#include "data/records/currencies.h"

#include "data/records/goods.h"
#include "data/records/goods_kinds.h"

int* cGoodsData::Count(int currency) {
    const GoodsKind* kind = GoodsKind::Find(GoodsType::Currency, currency);
    return kind && kind->count ? &(this->*kind->count) : nullptr;
}

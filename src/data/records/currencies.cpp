#include "data/records/currencies.h"

#include "data/records/goods.h"

int* cGoodsData::Count(int currency) {
    static constexpr std::pair<int, int cGoodsData::*> counts[] = {
        {cGoods::CDiaP, &cGoodsData::diaPaid},
        {cGoods::CDiaF, &cGoodsData::diaFree},
        {cGoods::CLvPoint, &cGoodsData::point},
        {cGoods::CEnhanceStoneGear, &cGoodsData::gearReinStone},
        {cGoods::CAwakenStoneGear, &cGoodsData::gearAwakenStone},
        {cGoods::CChangeStone, &cGoodsData::changeStone},
        {cGoods::CPudding, &cGoodsData::pudding},
        {cGoods::CEnhanceStoneSkill, &cGoodsData::skillReinStone},
        {cGoods::CAwakenStoneSkill, &cGoodsData::skillAwakenStone},
        {cGoods::CCondMight, &cGoodsData::condMight},
        {cGoods::CGachaTokenWeapon, &cGoodsData::gachaWeapon},
        {cGoods::CGachaTokenPet, &cGoodsData::gachaPet},
        {cGoods::CGachaTokenTreasure, &cGoodsData::gachaTreasure},
        {cGoods::CGachaTokenSkill, &cGoodsData::gachaSkill},
        {cGoods::CBolt, &cGoodsData::bolt},
        {cGoods::CAWrench, &cGoodsData::aWrench},
        {cGoods::CGuildCoin, &cGoodsData::guildCoin},
        {cGoods::CArcadeCoin, &cGoodsData::arcadeCoin},
        {cGoods::CMileage, &cGoodsData::mileage},
    };
    for (auto& [id, count] : counts)
        if (id == currency) return &(this->*count);
    return nullptr;
}

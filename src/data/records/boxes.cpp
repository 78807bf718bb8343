/*
 * Builds the built-in box rows, and converts the player's box counts between a plain list and a
 * map that is kept in order of id.
 */
#include "data/records/boxes.h"

std::vector<dBox> dBox::BuiltIn() {
    std::vector<dBox> rows;
    for (auto& [firstId, icon] : {std::pair(BoxIds::General, "box"), std::pair(BoxIds::Pet, "boxpet")})
        for (int n = 0; n < Rarities::Highest * Rarities::HighestGrade; n++) {
            // The grade runs fastest: the first HighestGrade ids all have rarity 1, and the next
            // id starts rarity 2 at grade 1.
            const int rarity = n / Rarities::HighestGrade + 1, grade = n % Rarities::HighestGrade + 1;
            rows.push_back(
                {.id = firstId + n, .rarity = rarity, .grade = grade, .path = icon + std::to_string(rarity)});
        }
    rows.push_back({.id = BoxIds::Daily, .path = "boxday"});
    rows.push_back({.id = 300, .path = "iris"});
    rows.push_back({.id = 301, .path = "boxcolor"});
    return rows;
}

cBoxData::cBoxData(const std::vector<nIdCnt>& boxes) {
    for (auto& box : boxes) counts.Set(box.sid, box.cnt);
    // The list can come in any order, so it needs the same sorting as data that was read.
    AfterRead();
}

void cBoxData::AfterRead() {
    counts.Sort([](auto& a, auto& b) { return a.first < b.first; });
}

std::vector<nIdCnt> cBoxData::GetPlayData() const {
    std::vector<nIdCnt> boxes;
    for (auto& [id, count] : counts) boxes.push_back({id, count});
    return boxes;
}

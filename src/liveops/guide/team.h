#pragma once

#include <vector>

// Finds what would make the hero's active skills or his pets stronger. `type` is GoodsType::ActiveSkill or
// Pet.
namespace Team {

struct Move {
    int id = 0;     // the skill or pet to take along; 0 if no other one is better
    int place = 0;  // its place in the set
};
// Into a free place, or in place of a weaker one. An exchange of pets always brings more power.
Move BestMove(int type);
std::vector<int> Worn(int type);  // the set in use, by their ids; a free place is below 1
int PayableLevel(int type);  // the id of the lowest one in the set whose next level can be paid; 0 if none

}  // namespace Team

#pragma once

// The active skills or pets that the hero has with him, by their type of goods, and what could make them
// stronger.
namespace Team {

struct Move {
    int id = 0;     // 0 where nothing would be better
    int place = 0;  // that it should take
};
Move BestMove(int type);     // into a free place, or into that of a weaker one
int PayableLevel(int type);  // the lowest one with it whose next level can be paid; 0 without one

}  // namespace Team

#pragma once

struct ScreenEntry;

// Opens the screen that a banner, a mission, a goods panel or the guide points at.
class Router {
public:
    static void MoveContent(int content);           // one of eMoveType
    static const ScreenEntry* Target(int content);  // null where nothing would open
};
